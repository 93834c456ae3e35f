#include "events/calendar/DailyClaimRewardAnimationController_R52.h"

#include "app/home/TopMenuController.h"
#include "engine/scene/Instantiate.h"
#include "engine/ui/Image.h"
#include "engine/ui/RectTransform.h"
#include "events/calendar/CalendarRequests.h"
#include "items/RewardEntry.h"
#include "items/tiles/RewardTileScript.h"
#include "net/TFServerOp.h"
#include "ui/PlaySound.h"
#include "ui/TemplateParts.h"
#include "ui/tweens/UITweenController.h"

DESCRIBE(DailyClaimRewardAnimationController_R52)
{
    FIELDS(box, boxIn, boxOut, rewardPrefab)
    FIELD(ItemFlys).Size(8);
}

constexpr float kInterval = 0.166f; // from one to the next

void DailyClaimRewardAnimationController_R52::Populate(const List<Ptr<RewardEntry>>& rewards)
{
    if (!rewards.empty()) StartRoutine(PlayDailyClaim(rewards));
}
void DailyClaimRewardAnimationController_R52::Populate_RC(
    const List<Ptr<RewardEntry>>& rewards, Callback<> done, const Ptr<AudioClip>& welcome)
{
    if (!rewards.empty()) StartRoutine(PlayWelcome(rewards, std::move(done), welcome));
}

void DailyClaimRewardAnimationController_R52::OnDestroyed()
{
    if (TopMenuController::HasInstance()) TopMenuController::Instance()->isClaimingDailyReward = false;
}

// The template has rows of four; one that isn't full stands in the middle, too.
void DailyClaimRewardAnimationController_R52::CentreRows(int count)
{
    constexpr int kInRow = 4;
    constexpr float kHalfAPlace = 80;
    for (int first = 0; first < std::min(count, ItemFlys.Count()); first += kInRow) {
        const Ref<SceneObject> row = ItemFlys[size_t(first)]->GetObject().GetParent();
        row->GetRectTransform().SetAnchoredPosition({float(kInRow - std::min(count - first, kInRow)) * kHalfAPlace, 0});
    }
}

// It flies when it is switched on.
void DailyClaimRewardAnimationController_R52::LetFly(int place, const Ptr<RewardEntry>& reward)
{
    const Ref<Image>& flight = ItemFlys[size_t(place)];
    Instantiate(rewardPrefab, &flight->GetObject())->GetComponentBelow<RewardTileScript>(Inactive::Include)->Populate(reward);
    Switch(flight, true);
}

Routine DailyClaimRewardAnimationController_R52::PlayDailyClaim(List<Ptr<RewardEntry>> rewards)
{
    PlayTween(boxIn);
    CentreRows(rewards.Count());
    for (int i = 0; i < std::min(ItemFlys.Count(), rewards.Count()); ++i) {
        LetFly(i, rewards[size_t(i)]);
        co_await Seconds(kInterval);
    }
    PlayTween(boxOut);
    co_await Seconds(2);
    Multiplayer::GetAutoClaimReward()->Execute();
    DestroySoon(&GetObject());
}

Routine DailyClaimRewardAnimationController_R52::PlayWelcome(List<Ptr<RewardEntry>> rewards, Callback<> done, Ptr<AudioClip> welcome)
{
    Switch(box, false);
    CentreRows(rewards.Count());
    for (int i = 0; i < std::min(ItemFlys.Count(), rewards.Count()); ++i) {
        if (!rewards[size_t(i)] || !rewards[size_t(i)]->ItemRewarded) continue;
        LetFly(i, rewards[size_t(i)]);
        co_await Seconds(kInterval);
    }
    co_await Seconds(1);
    PlaySound(welcome);
    co_await Seconds(2.4f);
    if (done) done();
    DestroySoon(&GetObject());
}
