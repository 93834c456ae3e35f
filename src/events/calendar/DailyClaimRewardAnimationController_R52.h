#pragma once
#include "engine/core/List.h"
#include "engine/scene/Component.h"

class RewardEntry;

// Lets the rewards of a daily claim fly to their places; then the screens go on.
class DailyClaimRewardAnimationController_R52 : public Component {
    COMPONENT(DailyClaimRewardAnimationController_R52, Component)
public:
    void Populate(const List<Ptr<RewardEntry>>& rewards);
};
