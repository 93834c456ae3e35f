#pragma once
#include "engine/core/Math.h"
#include "engine/scene/Component.h"

// Gives its picture the look of large loot while such is opened.
class LargeLootLook : public Component {
    COMPONENT(LargeLootLook, Component)
public:
    void OnCreated() override;

    std::string picture; // loaded only then; empty: only the colour changes
    Color color{1, 1, 1, 1};
};
