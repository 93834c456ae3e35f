#pragma once
#include "engine/scene/Component.h"

class Image;

// The dot of one page, of those that a popup lets the player swipe through.
class InvasionRulePageItemController_R28 : public Component {
    COMPONENT(InvasionRulePageItemController_R28, Component)
public:
    void SetPageItemState(bool enabled);
    Ref<Image> dot;
};
