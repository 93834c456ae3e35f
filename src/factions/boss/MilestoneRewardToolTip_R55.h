#pragma once
#include "engine/scene/Component.h"

class FactionQoLBenefitData;
class Image;
class Text;

// One benefit of a faction's milestone, in a tooltip.
class MilestoneRewardToolTip_R55 : public Component {
    COMPONENT(MilestoneRewardToolTip_R55, Component)
public:
    void Populate(const FactionQoLBenefitData& benefit);

    Ref<Image> icon;
    Ref<Text> desc;
};
