#pragma once
#include "engine/scene/Component.h"
#include "gacha/ToolTipItem.h"

// The tooltip that tells how likely each rarity of a bag is.
class GrabBagToolTipController_r25 : public Component {
    COMPONENT(GrabBagToolTipController_r25, Component)
public:
    void Populate(const List<ToolTipItem>& rates);
};
