#pragma once
#include "engine/core/Math.h"
#include "engine/scene/Component.h"

class Sprite;

// Gives its picture the look of large loot while such is opened.
class LargeLootLook : public Component {
    COMPONENT(LargeLootLook, Component)
public:
    void OnCreated() override;

    Ptr<Sprite> sprite; // none: only the colour changes
    Color color{1, 1, 1, 1};
};
