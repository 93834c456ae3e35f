#pragma once
#include "events/contests/RewardCarousel.h"

class RBEMilestoneEntry;

// On the tile of a contest: what waits to be claimed there.
class ClaimableMilestones_R44 : public RewardCarousel {
    COMPONENT(ClaimableMilestones_R44, RewardCarousel)
public:
    void SetDataClaimReward(const List<Ptr<RBEMilestoneEntry>>& milestones);
};
