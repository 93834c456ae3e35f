// Two popups with rewards of a contest: what a milestone would pay, and what was claimed.
#include "core/OptionalFields.h"
#include "core/ZQXLocalization.h"
#include "engine/scene/Instantiate.h"
#include "engine/ui/Text.h"
#include "events/contests/RBEMilestoneData.h"
#include "items/InventoryItem.h"
#include "items/RewardEntry.h"
#include "items/tiles/RewardTileScript.h"
#include "ui/PlaySound.h"
#include "ui/popups/ReadingPause.h"
#include "ui/stack/ScreenFacts.h"
#include "ui/stack/UIScreen.h"
#include "ui/TemplateParts.h"
#include "ui/tweens/UITweenController.h"

using Rewards = List<Ptr<RewardEntry>>;

// A tap tells more about any of them.
class UIViewRewardPopup_R44 : public UIScreen {
    COMPONENT(UIViewRewardPopup_R44, UIScreen)
public:
    void Setup() override {}
    Routine PushRoutine(Ptr<ScreenInfo> info) override;

    Ref<Text> titleLabel, descLabel;
    Ref<SceneObject> rewardTileTemplate, rewardHolder;
};

// One reward after the other flies in, unless the player is in a hurry.
class UIClaimedRBEMilestoneReward_R44 : public UIScreen {
    COMPONENT(UIClaimedRBEMilestoneReward_R44, UIScreen)
public:
    void OnClickSkip();

    void Setup() override {}
    Routine PushRoutine(Ptr<ScreenInfo> info) override;

    Ref<SceneObject> rewardEntryTemplate, rewardParent;
    Ref<Text> skipLabel;
    Ptr<AudioClip> revealSound;

private:
    Routine Reveal(Rewards rewards);
    void SetSkipping(bool skips);

    bool isSkip = false;
    RoutineHandle m_reveal;
};

static const ScreenFacts s_facts("frontEnd_rbe_claimed_milestone_reward_r44", {.barWhenLeft = TitleBarStays::WhenScreenComes});

DESCRIBE(UIViewRewardPopup_R44)
{
    TEMPLATE("Prefabs/ufe_view_reward_popup");
    FIELDS(titleLabel, descLabel, rewardTileTemplate, rewardHolder)
}
DESCRIBE(UIClaimedRBEMilestoneReward_R44)
{
    TEMPLATE("Prefabs/frontEnd_rbe_claimed_milestone_reward_r44");
    FIELDS(rewardEntryTemplate, rewardParent, skipLabel)
    OPTIONAL_FIELDS(revealSound)
    BUTTONS(OnClickSkip)
}

static Ref<SceneObject> AddTile(const Ref<SceneObject>& tileTemplate, const Ref<SceneObject>& parent, const Ptr<RewardEntry>& reward)
{
    const Ref<SceneObject> tile = Instantiate(tileTemplate, parent);
    tile->GetComponentBelow<RewardTileScript>()->Populate(reward);
    return tile;
}

Routine UIViewRewardPopup_R44::PushRoutine(Ptr<ScreenInfo> info)
{
    const std::string description = info->TryGet<std::string>("desc");
    Write(titleLabel, info->TryGet<std::string>("title"));
    Write(descLabel, description);
    Switch(descLabel, !description.empty());
    Empty(rewardHolder);
    for (const Ptr<RewardEntry>& reward : info->TryGet<Rewards>("rewards")) AddTile(rewardTileTemplate, rewardHolder, reward);
    return UIScreen::PushRoutine(std::move(info));
}

// ---- What was claimed

// 500 coins of the place and 500 of a milestone are 1,000.
static Rewards Summed(const Rewards& rewards)
{
    Rewards sums;
    for (const Ptr<RewardEntry>& reward : rewards) {
        const Ptr<InventoryItem>& item = reward->ItemRewarded;
        const bool isCounted = item && (item->Currency || item->Token) && !reward->IsShard();
        const auto isSame = [&](const Ptr<RewardEntry>& known) {
            return known->ItemRewarded && known->ItemRewarded->GetItemID() == item->GetItemID();
        };
        if (const Ptr<RewardEntry> known = isCounted ? sums.Find(isSame) : nullptr) known->Amount += reward->Amount;
        else sums.Add(isCounted ? New<RewardEntry>(*reward) : reward);
    }
    return sums;
}

// In place of bags that the server has opened stands what was in them. The others lie in the locker.
static Rewards RewardsOf(const ScreenInfo& info)
{
    const Rewards fromBags = info.TryGet<Rewards>("list_grabbag_rewards");
    Rewards rewards;
    for (const Ptr<RBEMilestoneEntry>& milestone : info.TryGet<List<Ptr<RBEMilestoneEntry>>>("list_claimed"))
        for (const Ptr<RewardEntry>& reward : milestone->RewardEntries())
            if (fromBags.empty() || !reward->IsGrabbag()) rewards.Add(reward);
    rewards.AddAll(fromBags);
    return Summed(rewards);
}

void UIClaimedRBEMilestoneReward_R44::SetSkipping(bool skips)
{
    isSkip = skips;
    Write(skipLabel, ZQXLocalization::Get(skips ? "!!R44_MILESTONE_CLAIMFLOW_CONTINUE" : "!!R44_MILESTONE_CLAIMFLOW_SKIP"));
}

Routine UIClaimedRBEMilestoneReward_R44::PushRoutine(Ptr<ScreenInfo> info)
{
    Empty(rewardParent);
    SetSkipping(false);
    m_reveal.Stop();
    m_reveal = StartRoutine(Reveal(RewardsOf(*info)));
    return UIScreen::PushRoutine(std::move(info));
}

Routine UIClaimedRBEMilestoneReward_R44::Reveal(Rewards rewards)
{
    constexpr float kBeforeFirst = 0.25f, kBetween = 0.067f;
    co_await Seconds(kBeforeFirst);
    for (const Ptr<RewardEntry>& reward : rewards) {
        const Ref<SceneObject> tile = AddTile(rewardEntryTemplate, rewardParent, reward);
        if (isSkip) continue;
        PlayTween(tile->GetComponentBelow<UITweenController>());
        PlaySound(revealSound);
        co_await Seconds(kBetween);
    }
    SetSkipping(true);
}

void UIClaimedRBEMilestoneReward_R44::OnClickSkip()
{
    if (isSkip) return Back();
    ReadingPause::Begin(); // a double tap would close it unseen
    SetSkipping(true);
}
