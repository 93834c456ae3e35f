#pragma once
#include "engine/core/List.h"
#include "engine/core/Ref.h"

class CanvasFader;
class SceneObject;

// Gives a celebration the whole screen: pages, bars and menus fade out, and come back when it is given back, however that
// happens. Questions, errors and the wait ring stay.
class WholeScreen {
public:
    WholeScreen() = default;
    WholeScreen(const WholeScreen&) = delete;
    ~WholeScreen() { GiveBack(0.1f); }

    void Take(const SceneObject& own, float seconds); // all but the canvases at and below this object
    void GiveBack(float seconds);

private:
    List<Ref<CanvasFader>> m_faders;
};
