#include "events/calendar/DailyClaimRewardAnimationController_R52.h"
#include "app/home/TopMenuController.h"
#include "engine/core/NotBuilt.h"
#include "engine/scene/Instantiate.h"

DESCRIBE(DailyClaimRewardAnimationController_R52) {}

void DailyClaimRewardAnimationController_R52::Populate(const List<Ptr<RewardEntry>>&)
{
    NOT_BUILT();
    TopMenuController::Instance()->isClaimingDailyReward = false;
    DestroySoon(&GetObject());
}
