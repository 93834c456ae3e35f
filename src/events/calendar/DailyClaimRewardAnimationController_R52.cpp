#include "events/calendar/DailyClaimRewardAnimationController_R52.h"

#include "app/home/TopMenuController.h"
#include "app/profile/PlayerRequests.h"
#include "engine/scene/Instantiate.h"
#include "engine/ui/Image.h"
#include "items/RewardEntry.h"
#include "net/TFServerOp.h"
#include "ui/TemplateParts.h"
#include "ui/tweens/UITweenController.h"

DESCRIBE(DailyClaimRewardAnimationController_R52)
{
    FIELDS(boxIn, boxOut)
    FIELD(ItemFlys).Size(8);
}

void DailyClaimRewardAnimationController_R52::Populate(const List<Ptr<RewardEntry>>& rewards)
{
    if (!rewards.empty()) StartRoutine(LetFly(rewards));
}

void DailyClaimRewardAnimationController_R52::OnDestroyed()
{
    if (TopMenuController::HasInstance()) TopMenuController::Instance()->isClaimingDailyReward = false;
}

Routine DailyClaimRewardAnimationController_R52::LetFly(List<Ptr<RewardEntry>> rewards)
{
    PlayTween(boxIn);
    const size_t count = std::min(ItemFlys.size(), rewards.size());
    for (size_t i = 0; i < count; ++i) {
        rewards[i]->LoadItemTextureToImage(ItemFlys[i]);
        Switch(ItemFlys[i], true); // it flies when it is switched on
        co_await Seconds(0.166);
    }
    PlayTween(boxOut);
    co_await Seconds(2);
    Multiplayer::GetAutoClaimReward()->Execute();
    DestroySoon(&GetObject());
}
