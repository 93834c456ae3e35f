#pragma once
#include "engine/core/Math.h"
#include "engine/scene/Component.h"

class ZQXText;

// Paints a label in one colour, whatever colours its translated text asks for. Once after each time it is switched on.
class ZQXTextOverrideTextColor : public Component {
    COMPONENT(ZQXTextOverrideTextColor, Component)
public:
    Color color;
    Ref<ZQXText> text;
    bool isOverrided = false;

    void OnEnabled() override { isOverrided = false; }
    void OnAfterAnimation() override;
};
