#pragma once
#include "core/commands/RevealCommand.h"
#include "engine/core/Enum.h"
#include "engine/scene/Component.h"

class RewardController_r25;

using RewardRevealCommand_r25 = Commands::RevealCommand;
using RewardFlowCommand_r25 = Commands::RevealFlow;

// What is celebrated.
ENUM(RewardFlow_r25, None = 0, PurchaseOfferRewardsFlow_r25, PurchaseSubscriptionFlow_r25, ClaimVipPointTutorial_r25,
    LevelUpAndPromotionPizePopupFlow_r25, VipActiveFlow_r25)

// One part of the celebration: the title, one reward after the other, the summary, a new VIP level. It sits in the screen's template
// or in one that is loaded on demand, one of each class, and stays active; what it shows lies below it.
class RewardReveal_r25 : public Component {
    COMPONENT(RewardReveal_r25, Component)
public:
    // A new presentation each time; an empty one when there is nothing to show. Its steps may run twice.
    virtual Ptr<RewardRevealCommand_r25> Create(RewardController_r25& controller) = 0;
};
