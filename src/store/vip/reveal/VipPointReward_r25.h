#pragma once
#include "store/vip/reveal/RewardReveal_r25.h"

class Image;
class RewardEntry;
class Text;

// Shows VIP points that came as a bonus, and how far they lead.
class VipPointReward_r25 : public RewardReveal_r25 {
    COMPONENT(VipPointReward_r25, RewardReveal_r25)
public:
    Ptr<RewardRevealCommand_r25> Create(RewardController_r25& controller) override;
    void Populate(const RewardEntry& reward);

private:
    Ref<Image> xpBar;
    Ref<Text> vipPointCount, vipPointGained, level;
};
