#pragma once
#include "engine/core/List.h"
#include "engine/core/Math.h"
#include "engine/scene/Component.h"

class RecyclingList;
class RectTransform;

// Where a ground lies behind the rows of a list, and how high it is.
struct MultiBgData {
    Vector2 Pos;
    float BgHeight = 0;
};

// Grounds behind the sections of a list. They scroll with its rows.
class MultiBackgroundController : public Component {
    COMPONENT(MultiBackgroundController, Component)
public:
    void InitBackground(const List<MultiBgData>& sections); // grounds beyond these are hidden
    void UpdateBackground(const RecyclingList& list);       // puts them behind its rows, once

    List<Ref<RectTransform>> lstBG;
    Ref<RectTransform> sectionBgParent; // holds them, and takes no part in layouts

private:
    bool isInitSectionBg = false;
};
