#include "events/contests/RewardCarousel.h"

#include "core/OptionalFields.h"
#include "engine/system/Clock.h"
#include "items/tiles/RewardTileScript.h"
#include "ui/TemplateParts.h"
#include "ui/tweens/UITweenController.h"

DESCRIBE(RewardCarousel)
{
    FIELDS(rewardTile, thresh, rewardScale)
    OPTIONAL_FIELDS(iconHidePrizeTween, iconShowPrizeTween)
}

void RewardCarousel::Show(const List<Ptr<RewardEntry>>& rewards)
{
    listReward = rewards;
    rbeRewardIndex = 0;
    counter = 0;
    if (iconHidePrizeTween) iconHidePrizeTween->StopAndReset(); // the last list's may be on its way
    Switch(rewardTile, !rewards.empty());
    Populate();
}

void RewardCarousel::Populate()
{
    if (rewardTile && rbeRewardIndex < listReward.size()) rewardTile->Populate(listReward[rbeRewardIndex], {.rootScale = rewardScale});
}

void RewardCarousel::OnFrame()
{
    if (listReward.size() < 2) return;
    counter += Clock::GameDelta();
    if (counter < thresh) return;
    counter = 0;
    rbeRewardIndex = (rbeRewardIndex + 1) % listReward.size();
    PlayTween(iconHidePrizeTween, Bind(this, [](RewardCarousel& self) {
        self.Populate();
        PlayTween(self.iconShowPrizeTween);
    }));
}
