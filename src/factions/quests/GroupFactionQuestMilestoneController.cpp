#include "factions/quests/GroupFactionQuestMilestoneController.h"

#include "app/home/ScreenQueries.h"
#include "core/Follow.h"
#include "core/ZQXLocalization.h"
#include "engine/animation/Tween.h"
#include "engine/core/Format.h"
#include "engine/core/Numbers.h"
#include "engine/ui/Image.h"
#include "engine/ui/Slider.h"
#include "factions/boss/BossEventManager.h"
#include "factions/boss/FBQOLManager_R55.h"
#include "factions/FactionEvents.h"
#include "factions/home/FactionHomeController_r47.h"
#include "factions/home/FactionLifeRequests.h"
#include "factions/home/FactionManager_r47.h"
#include "factions/quests/GroupFactionQuestManager.h"
#include "items/InventoryItem.h"
#include "items/RewardEntry.h"
#include "net/RequestBuilder.h"
#include "tutorial/TutorialController.h"
#include "ui/PlaySound.h"
#include "ui/popups/UIToolTipController.h"
#include "ui/stack/UIManager.h"
#include "ui/TemplateParts.h"
#include "ui/text/Grouped.h"

using Bar = GroupFactionQuestMilestoneController;
using Present = GroupFactionQuestMilestoneRewardTile;

DESCRIBE(GroupFactionQuestMilestoneRewardTile)
{
    TEMPLATE("Prefabs/Factions/Milestone");
    FIELDS(milestoneValue, activeIcon, inactiveIcon, rewardGlow, claimedIcon, bossIcon)
    BUTTONS(OnClick)
}
DESCRIBE(GroupFactionQuestMilestoneController)
{
    FIELDS(progress, currentProgressPointText, currencyIcon, rewardTiles)
    BUTTONS(ShowGroupQuestCurrencyInfo)
}

// ---- A present

void Present::Populate(const Ptr<GroupFactionQuestMilestoneEntry>& entry)
{
    mileStoneData = entry;
    GetObject().SetActive(entry && entry->milestonePoint > 0);
    if (entry) PopulateUI();
}

void Present::PopulateUI()
{
    if (!mileStoneData) return;
    const auto& [isReached, isClaimed] = std::pair(mileStoneData->isCompleted, mileStoneData->isClaimed);
    const bool isBoss = mileStoneData->IsMileStoneUnlockBossEvent();
    Write(milestoneValue, Grouped(mileStoneData->milestonePoint));
    Switch(activeIcon, isReached);
    Switch(inactiveIcon, !isReached);
    Switch(rewardGlow, isReached && !isClaimed);
    Switch(claimedIcon, isClaimed);
    Switch(bossIcon, isBoss);
}

void Present::Jump()
{
    Tween::Shake(activeIcon, {0, 14, 0}, 0.6f);
    PlaySound("Sounds/Claim");
}

void Present::OnClick()
{
    if (!mileStoneData) return;
    if (mileStoneData->isCompleted && !mileStoneData->isClaimed) return ClaimReward();
    if (mileStoneData->IsMileStoneUnlockBossEvent()) return TellOfBoss();
    List<IToolTipRewardEntry> rewards;
    for (const GroupFactionQuestRewardEntry& reward : mileStoneData->rewards) rewards.Add({reward.ItemID, reward.Quantity});
    UIToolTipController::Instance()->Show(
        &GetObject(), UIToolTipController::ShowRewardConfig{{.tailDirection = UIToolTipController::TailDirection::Up}, true, 3}, rewards);
}

// He comes before the other rewards.
void Present::TellOfBoss()
{
    std::string words = ZQXLocalization::Get("!!R53_UNLOCK_BOSS_EVENT_TOOLTIP_TEXT");
    for (const GroupFactionQuestRewardEntry& reward : mileStoneData->rewards)
        words += Format("\n{0} x{1}", InventoryItem(reward.ItemID).GetItemName(), reward.Quantity);
    UIToolTipController::Instance()->Show(&GetObject(), {.tailDirection = UIToolTipController::TailDirection::Up}, words);
}

void Present::ClaimReward()
{
    if (std::exchange(isClaiming, true)) return;
    const Ptr<TFServerOp> request = Multiplayer::ClaimGroupFactionQuestMilestoneRewardR47(mileStoneData->id,
        Bind(this, [entry = mileStoneData](Present& self, bool isGranted, const Value&) { self.OnClaimed(entry, isGranted); }));
    Multiplayer::ExecuteWithBlocking(request->AlsoIfLost());
}

// The server has paid already, with the same benefits.
void Present::OnClaimed(const Ptr<GroupFactionQuestMilestoneEntry>& entry, bool isGranted)
{
    isClaiming = false;
    if (!isGranted) return PopulateUI();
    entry->isClaimed = true;
    PopulateUI();
    Tween::Shake(claimedIcon, {0, 8, 0}, 0.5f);
    const float more = 1 + FBQOLManager_R55::Instance().GetSumOf(FactionBenefitBoost::FactionQuestMoreReward);
    List<Ptr<RewardEntry>> rewards;
    for (const GroupFactionQuestRewardEntry& reward : entry->rewards)
        rewards.Add(New<RewardEntry>(reward.ItemID, ToInt(float(reward.Quantity) * more)));
    UIManager::Instance()->QueuePush(
        "frontEnd_reward_popup_r42", New<ScreenInfo>(ScreenInfo{{"key_PopupTitle", std::string("!!R42_POPUP_REWARD_TITLE")},
                                         {"key_ButtonLabel", std::string("!!BUTTON_OK")}, {"key_ListRewardEntry", rewards}}));
}

// ---- The one that brings the boss out says so, again and again

void Present::OnEnabled() { StartRoutine(PointAtBoss()); }

static bool IsLookingAtQuests()
{
    const Ref<FactionHomeController_r47> home = As<FactionHomeController_r47>(UIManager::Instance()->TopScreen());
    return home && home->currentTabIndex == FactionHomeController_r47::kMissionTab && !TutorialController::IsTeaching();
}

Routine Present::PointAtBoss()
{
    constexpr float kFirst = 3, kPause = 20, kShown = 5;
    co_await Seconds(kFirst);
    for (;; co_await Seconds(kPause)) {
        const Ref<BossEventManager>& boss = BossEventManager::Instance();
        const bool isLocked = mileStoneData && mileStoneData->IsMileStoneUnlockBossEvent() && !boss->BossEventUnlocked;
        if (isLocked && IsLookingAtQuests())
            UIToolTipController::Instance()->Show(&GetObject(),
                {.tailDirection = UIToolTipController::TailDirection::Down, .timeout = kShown},
                ZQXLocalization::Get("!!R53_UNLOCK_BOSS_EVENT_TOOLTIP_TEXT"));
        co_await Seconds(kShown);
    }
}

// ---- The bar

float Bar::NormalizeProgress(const GroupFactionQuestMilestone& bar, int points)
{
    constexpr float kFull = 100;
    const auto& entries = bar.milestoneData;
    if (points >= bar.maxProgressPoint || entries.empty()) return kFull;
    int next = 0;
    while (next + 1 < entries.Count() && entries[size_t(next)]->milestonePoint < points) ++next;
    const int from = next > 0 ? entries[size_t(next - 1)]->milestonePoint : 0, to = entries[size_t(next)]->milestonePoint;
    const float share = to == from ? 0 : float(points - from) / float(to - from);
    return std::clamp((float(next) + share) * kFull / float(entries.Count()), 0.0f, kFull);
}

void Bar::OnEnabled()
{
    using namespace ICMultiplayerEvent;
    Follow(this, GroupFactionQuestManager::OnMilestoneDataChanged, &Bar::OnMilestoneDataChanged);
    Follow(this, OnGetActiveBossEvent, &Bar::UpdateBossIcon);
    Follow(this, OnBossEventUnlocked, &Bar::UpdateBossIcon);
    if (const Ref<BossEventManager>& boss = BossEventManager::Instance())
        Follow(this, boss->OnScoutMissionPhaseStart, &Bar::UpdateBossIcon);
    Populate();
}

void Bar::Populate()
{
    const Ptr<GroupFactionQuestManager> quests = GroupFactionQuestManager::Instance();
    if (!quests) return;
    const GroupFactionQuestMilestone& bar = *quests->Milestone();
    Stop();
    for (int i = 0; i < rewardTiles.Count(); ++i)
        rewardTiles[size_t(i)]->Populate(i < bar.milestoneData.Count() ? bar.milestoneData[size_t(i)] : nullptr);
    Write(currentProgressPointText, Grouped(bar.currentPoint));
    progress->SetLimits(0, 100);
    progress->SetValue(NormalizeProgress(bar, bar.currentPoint));
    GroupFactionQuestManager::LoadGroupQuestCurrencyToImage(currencyIcon);
}

void Bar::OnMilestoneDataChanged(float delay)
{
    Stop();
    m_rising = StartRoutine(UpdateProgressBar(delay));
}
void Bar::Stop()
{
    m_rising.Stop();
    m_filling.Stop();
}

Routine Bar::UpdateProgressBar(float delay)
{
    constexpr float kShortest = 0.5f, kPerSecond = 50;
    if (delay > 0) co_await Seconds(delay);
    const GroupFactionQuestMilestone& bar = *GroupFactionQuestManager::Instance()->Milestone();
    const float from = progress->GetValue(), to = NormalizeProgress(bar, bar.currentPoint);
    if (to <= from) co_return; // it never runs backwards
    Write(currentProgressPointText, Grouped(bar.currentPoint));
    PlaySound("Sounds/Filling");
    m_filling = Tween::Number(from, to, std::max(kShortest, (to - from) / kPerSecond), Bind(this, &Bar::OnProgressChanged));
    co_await m_filling;
    progress->SetValue(to);
    for (const Ref<Present>& tile : rewardTiles) tile->PopulateUI();
}

void Bar::OnProgressChanged(float value)
{
    const float part = 100 / float(std::max(rewardTiles.Count(), 1));
    const int before = ToInt(progress->GetValue() / part), now = ToInt(value / part);
    progress->SetValue(value);
    if (now <= before || now > rewardTiles.Count()) return;
    rewardTiles[size_t(now - 1)]->PopulateUI();
    rewardTiles[size_t(now - 1)]->Jump();
}

void Bar::UpdateBossIcon()
{
    for (const Ref<Present>& tile : rewardTiles) tile->PopulateUI();
}
void Bar::ShowGroupQuestCurrencyInfo()
{
    GroupFactionQuestManager::ShowGroupQuestCurrencyInfo(currencyIcon, GroupFactionQuestManager::Instance()->Milestone()->currentPoint);
}
