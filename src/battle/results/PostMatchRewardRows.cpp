// PostMatchSummary: the strip of rewards.
#include "battle/results/PostMatchSummary.h"

#include "app/profile/GameStateData.h"
#include "app/profile/LKPlayerData.h"
#include "app/profile/LKPVEProgressionData.h"
#include "app/profile/PlayerInfoScript.h"
#include "app/profile/RankupRewardNoticeNode.h"
#include "battle/results/PostMatchController_r16.h"
#include "battle/results/PostMatchLootBoxes.h"
#include "battle/results/PostMatchSingleItem.h"
#include "battle/results/PostMatchXP.h"
#include "battle/results/RewardManager.h"
#include "campaign/Chapter_R46.h"
#include "campaign/PVEUtils_R46.h"
#include "core/ZQXLocalization.h"
#include "engine/core/Text.h"
#include "engine/render/Sprite.h"
#include "engine/scene/Instantiate.h"
#include "engine/system/Clock.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/ScrollView.h"
#include "events/calendar/GameNoticeManager.h"
#include "factions/members/AllianceManager.h"
#include "items/RewardEntry.h"
#include "net/ICMultiplayer.h"
#include "pvp/LKBattleReward.h"
#include "superstars/rows/XPTableData.h"
#include "tutorial/NewbieModularFTUEController.h"
#include "tutorial/TutorialController.h"
#include "ui/popups/UIToolTipController.h"
#include "ui/text/Grouped.h"

using enum PostMatchFlow;
using Crate = PostMatchRewardScrollerTile::LootCrateType;

static const RewardManager::QuestRewards& Won() { return RewardManager::mQuestRewards; }

Ref<PostMatchRewardScrollerTile> PostMatchSummary::InstantiateRewardScrollerPrizeTile()
{
    const Ref<SceneObject> made = Instantiate(rewardScrollerPrizeTilePrefab, rewardsGrid);
    made->SetActive(true);
    return made->GetComponent<PostMatchRewardScrollerTile>();
}

void PostMatchSummary::AddRow(std::string_view caption, const Ptr<RewardEntry>& reward, bool showsShadow)
{
    if (reward && reward->ItemRewarded)
        InstantiateRewardScrollerPrizeTile()->Populate(
            Crate::None, ZQXLocalization::Get(caption), reward, {.isSpacey = true, .showsShadow = showsShadow, .checksFuseUp = true});
}

void PostMatchSummary::AddRow(std::string_view caption, const Ptr<Sprite>& icon, const std::string& amount, const std::string& tooltip)
{
    Callback<Ref<SceneObject>> explain;
    if (!tooltip.empty())
        explain = [tooltip](const Ref<SceneObject>& tile) {
            if (UIToolTipController::HasInstance())
                UIToolTipController::Instance()->Show(tile, {.tailDirection = UIToolTipController::TailDirection::Auto}, tooltip);
        };
    InstantiateRewardScrollerPrizeTile()->Populate(Crate::None, ZQXLocalization::Get(caption), icon, amount, {.isSpacey = true}, explain);
}

static std::string Signed(int amount) { return (amount < 0 ? "" : "+") + Grouped(amount); }

void PostMatchSummary::PopulateSingleItem()
{
    const Panel& panel = *postMatchControllerR16;
    const Ptr<LKBattleReward>& result = ICMultiplayer::lastPVPBattleReward;
    switch (panel.flowType) {
    case PostMatchTheRoadVictoryFLow: return AddRow("!!PM_SUMMARY_FIRST_TIME", panel.GetFirstTimeReward());
    case PostMatchFightCardVictoryFlow: return AddRow("!!FC_REWARD", panel.GetFirstTimeReward());
    case PostMatchVSVictoryFlow:
        if (!panel.pvpReward || !result) return;
        AddRow("!!PM_SUMMARY_NOTORIETY", notorietyIcon, Signed(result->eloDelta - panel.GetMentorBonusByType("score")),
            ZQXLocalization::Get("!!STATS_HIGH_NOTORIETY_DESC"));
        if (const int coins = result->vscDelta - panel.GetMentorBonusByType("VSC"); result->vscDelta >= 1)
            AddRow("!!R36_PVP_VS_CURR_NAME", vscIcon, Signed(coins), ZQXLocalization::Fill("!!R36_PVP_VS_CURR_DESC", coins));
        return;
    case InvasionPostMatchVictoryFlow_r28:
        if (const int points = GameStateData::MainTotalInvasionPoint(); points >= 1)
            AddRow("!!INVASION_INVASION_POINT", invasionPointIcon, Signed(points), "");
        return;
    case PostMatchFactionFeudVictoryFlow:
        if (const std::string why = PostMatchSingleItem::TellWhyNoWarScore(panel); panel.matchWarScore && !why.empty())
            AddRow(why, warScoreIcon, "+0", ""); // else the page behind this one tells what the fight has earned
        return;
    case PostMatchFactionBossVictoryFlow_R53:
        for (const Ptr<RewardEntry>& reward : panel.FactionBoss_Bonus) AddBossRow("!!R53_FACTION_MATE_BONUS", reward);
        if (panel.leaderboardScore >= 1 && bossLeaderBoardScoreIcon)
            AddRow("!!R55_LEADERBOARD_SCORE", bossLeaderBoardScoreIcon, Grouped(panel.leaderboardScore), "");
        return;
    default: return;
    }
}

void PostMatchSummary::AddBossRow(std::string_view caption, const Ptr<RewardEntry>& reward)
{
    if (!reward) return;
    AddRow(caption, reward);
    ++m_bossRewards;
}

Ptr<Sprite> PostMatchSummary::GetScoreIcon() const
{
    const GameStateData& state = PlayerInfoScript::State();
    return state.IsPVP ? notorietyIcon : state.IsFactionFeud ? warScoreIcon : nullptr;
}

void PostMatchSummary::PopulateCSSReward()
{
    for (const Ptr<RewardEntry>& reward : postMatchControllerR16->GetAllCSSRewards()) AddRow("!!R44_POSTMATCH_BOOSTEDBONUS_TITLE", reward);
}

void PostMatchSummary::PopulateMentorReward(bool isSpacey)
{
    const bool isTicketed = postMatchControllerR16->isNewPVER46;
    for (const Ptr<RewardEntry>& bonus : postMatchControllerR16->GetAllMentorRewards()) {
        const bool isScore = bonus->itemID == "score";
        if (isScore && isTicketed) continue;
        const Ref<PostMatchRewardScrollerTile> tile = InstantiateRewardScrollerPrizeTile();
        const std::string caption = ZQXLocalization::Get("!!EM_MENTOR_BONUS_TITLE");
        if (isScore) tile->Populate(Crate::None, caption, GetScoreIcon(), "+" + Grouped(bonus->Amount), {.isSpacey = isSpacey});
        else tile->Populate(Crate::None, caption, bonus, {.isSpacey = isSpacey, .isMentorBonus = true});
        tile->PopulateSmallSuperstars(bonus->MentorWrestlerItem, /*isOverlayAnimationUI=*/true);
    }
}

void PostMatchSummary::PopulateLootBoxes(bool isTicketedEventR46)
{
    const Ptr<Chapter_R46> chapter = isTicketedEventR46 ? PVEUtils_R46::GetChapter() : nullptr;
    const bool givesHealth = chapter && chapter->IsHealthReward;
    const List<int> thresholds = PostMatchLootBoxes::GetThresholds();
    const GameStateData& state = PlayerInfoScript::State();
    const List<Ptr<RewardEntry>>& loot = state.IsInvasion ? state.InvasionLootBoxRewardEntries : Won().ItemLooted;
    const Ptr<RewardEntry>& first = Won().GuaranteedRewardEntry;
    if (first && loot.Contains(first)) return; // the first steps pay one prize, which has its row already
    size_t boxes = 0;
    for (size_t i = 0; i < thresholds.size() && RewardManager::GetDestroyedLootGemCount() >= thresholds[i]; ++i) {
        boxes = i + 1;
        if (i >= (givesHealth ? chapter->HealthRewards.size() : loot.size())) continue;
        const Crate crate = i < 2 ? Crate::White : Crate::Gold;
        const std::string caption = ReplaceAll(ZQXLocalization::Get("!!PM_SUMMARY_LOOT_BOX"), "<index>", std::to_string(i + 1));
        const Ref<PostMatchRewardScrollerTile> tile = InstantiateRewardScrollerPrizeTile();
        if (givesHealth) tile->PopulateHealthLootBox(crate, caption, true, {.isSpacey = true}, chapter->HealthRewards[i]);
        else tile->Populate(crate, caption, loot[i], {.isSpacey = true, .showsShadow = true, .checksFuseUp = true});
    }
    if (postMatchControllerR16->flowType != PostMatchTheRoadVictoryFLow && !state.IsInvasion) return;
    for (size_t i = boxes; i < loot.size(); ++i) AddRow("!!PM_SUMMARY_PURSE", loot[i]); // each win pays, whatever was looted
}

void PostMatchSummary::PopulatePlayerXP()
{
    if (Won().XP >= 1) AddRow("!!PM_SUMMARY_PLAYER_XP", playerXpIcon, Signed(Won().XP), ZQXLocalization::Get("!!PM_SUMMARY_TOOLTIP_XP"));
}

void PostMatchSummary::PopulateFactionXP()
{
    const int earned = PlayerInfoScript::Progress().EarnedFactionXP;
    if (AllianceManager::IsInFaction() && earned > 0)
        AddRow("!!PM_SUMMARY_FACTION_XP", factionXpIcon, Signed(earned), ZQXLocalization::Get("!!R23_PM_SUMMARY_TOOLTIP_FXP"));
}

void PostMatchSummary::PopulateBattleRewardCurrencyR46()
{
    const Ptr<RewardEntry>& reward = Won().BattleCurrencyRewardR46;
    if (reward && reward->Amount > 0) AddRow(reward->DisplayName(), reward, /*showsShadow=*/true);
}

void PostMatchSummary::PopulateBattleRewardCurrencyByEnforcer()
{
    const Ptr<RewardEntry>& reward = Won().BattleCurrencyRewardByEnforcer;
    if (reward && reward->Amount > 0) AddRow("!!R49_ENFORCER_BONUS", reward, /*showsShadow=*/true);
}

void PostMatchSummary::PopulateOneTimeRewardR46()
{
    const bool isBoss = postMatchControllerR16->flowType == PostMatchFactionBossVictoryFlow_R53;
    for (const Ptr<RewardEntry>& reward : isBoss ? postMatchControllerR16->FactionBoss_OTR : Won().OneTimeRewardR46)
        AddBossRow("!!PM_SUMMARY_FIRST_TIME", reward);
}

// ---- A strip that is wider than the screen moves once along and back by itself

void PostMatchSummary::SetDefaultScrollerPosition()
{
    StartRoutine(ScrollStrip());
    const Ref<NewbieModularFTUEController> guide = TutorialController::IsFTUEComplete() ? nullptr : NewbieModularFTUEController::Instance();
    if (guide) guide->CallModularFTUEAction(ModularFTUEAction::onScreenLoad, "Victory_Cinematic");
}

Routine PostMatchSummary::ScrollStrip()
{
    co_await Until([this] { return !rewardsScrollRect || rewardsScrollRect->GetObject().IsActive(); });
    co_await EndOfFrame(); // the widths are final then
    if (!rewardsScrollRect || !rewardsGrid) co_return;
    const float seen = rewardsScrollRect->GetViewport().GetRect().width, all = rewardsGrid->GetRectTransform().GetRect().width;
    if (seen >= all) co_return;
    constexpr double kReturn = 0.6; // s
    const double duration = std::max((all - seen) / 150 * (scrollSpeed * 2), minimumScrollDuration);
    for (double t = 0; t < duration + kReturn && !rewardsScrollRect->IsDragged(); co_await NextFrame()) {
        t += Clock::GameDelta();
        rewardsScrollRect->SetNormalizedPosition({float(std::max(std::min(t / duration, (duration + kReturn - t) / kReturn), 0.0)), 0});
    }
}

// Once for each match. Whoever leaves before the panel has come to it hears of it at the home.
bool PostMatchController_r16::NoteNewRank()
{
    const Ptr<XPLevelData> before = PostMatchXP::PrevLevelData();
    if (Won().XP <= 0 || !before || std::exchange(m_isRankNoted, true)) return false;
    LKPlayerData& player = PlayerInfoScript::Player();
    player.CheckForLevelUp(before->mCurrentLevel, player.GetPlayerRank(), /*immediatePresentation=*/false);
    return true;
}

void PostMatchSummary::TryShowLevelUpPopup()
{
    if (!postMatchControllerR16->NoteNewRank()) return;
    // Ranks that bring nothing have nothing to show.
    while (const Ptr<GameNoticeNode> notice = GameNoticeManager::ShowNoticeIfSameType(RankupRewardNoticeNode::kType))
        if (notice->IsActive()) return;
    if (!TutorialController::IsInFirstSteps()) GameNoticeManager::InviteToSurvey(1);
}
