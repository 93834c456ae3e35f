#include "events/league/RewardRotation.h"

#include "core/OptionalFields.h"
#include "items/RewardEntry.h"
#include "items/tiles/RewardTileScript.h"
#include "ui/TemplateParts.h"
#include "ui/tweens/UITweenController.h"

DESCRIBE(RewardRotation)
{
    FIELDS(rewardTile, rewardScale)
    OPTIONAL_FIELDS(showIconRewardTween, hideIconRewardTween, rewardRewardScrollInterval)
}

void RewardRotation::SetRewards(const List<Ptr<RewardEntry>>& rewards)
{
    StopRewardScroll();
    rewardEntries = rewards;
    rewardIndex = 0;
    Switch(rewardTile, !rewards.empty());
    ShowReward();
}

void RewardRotation::ShowReward()
{
    if (rewardIndex >= rewardEntries.Count()) return;
    rewardTile->ResetShardFrame();
    rewardTile->Populate(rewardEntries[size_t(rewardIndex)], {.rootScale = rewardScale});
}

void RewardRotation::StartRewardScroll()
{
    if (rewardEntries.Count() > 1 && !m_rotation && GetObject().IsActive()) m_rotation = StartRoutine(CR_RotateReward());
}

Routine RewardRotation::CR_RotateReward()
{
    while (true) {
        co_await Seconds(rewardRewardScrollInterval);
        rewardIndex = (rewardIndex + 1) % rewardEntries.Count();
        PlayTween(hideIconRewardTween, Bind(this, &RewardRotation::HideTweenCallback));
    }
}

void RewardRotation::HideTweenCallback()
{
    ShowReward();
    PlayTween(showIconRewardTween);
}
