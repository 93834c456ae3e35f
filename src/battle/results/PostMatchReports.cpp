// PostMatchController_r16: what the makers hear of a match.
#include "analytics/BattleDataTrack.h"
#include "analytics/LKAnalyticsManager.h"
#include "app/profile/GameStateData.h"
#include "app/profile/LKPlayerData.h"
#include "app/profile/PlayerInfoScript.h"
#include "battle/results/PostMatchController_r16.h"
#include "battle/rules/PlayerState.h"
#include "battle/rules/RewardManager.h"
#include "battle/session/BattleConnectionManager_R50.h"
#include "battle/session/LKGame_R50.h"
#include "campaign/ChapterData.h"
#include "campaign/QuestData.h"
#include "engine/core/Numbers.h"
#include "factions/boss/FBRoomData_R53.h"
#include "factions/boss/PostMatchAccolade.h"
#include "items/RewardEntry.h"
#include "pvp/FightCard.h"
#include "pvp/FightCardManager.h"

void PostMatchController_r16::Report(const Ptr<RewardEntry>& reward, std::string_view rewardType, std::string_view mvpTitle)
{
    if (!reward && !rewardType.empty()) return;
    LKAnalyticsManager::Instance()->SendBattleDataTrack({.isVictory = isVictory,
        .stars = PlayerInfoScript::State().lastMatchStarCount,
        .lootGems = RewardManager::GetDestroyedLootGemCount(),
        .warScore = matchWarScore.value_or(0),
        .scoreBreakdown = scoreBreakdown,
        .fightCardTransactionID = m_fightCardTransactionID,
        .reward = reward,
        .rewardType = std::string(rewardType),
        .mvpTitle = std::string(mvpTitle)});
}

static ValueList HealthOf(const List<Ptr<PlayerState>>& fighters)
{
    ValueList health;
    for (const Ptr<PlayerState>& fighter : fighters)
        if (fighter) health.push_back(fighter->HP());
    return health;
}

static std::string GetMvpTitle(const LKGame_R50& battle)
{
    if (!battle.fbRoomData || !battle.postMatchAccolade) return {};
    const PlayerAccoladeInfo* accolade = battle.postMatchAccolade->dictPlayer.Find(PlayerInfoScript::Player().ID);
    return accolade ? accolade->GetTitleDescription() : "";
}

static Ptr<RewardEntry> GetScoreWithEnforcers()
{
    const RewardManager::QuestRewards& won = RewardManager::mQuestRewards;
    if (!won.BattleCurrencyRewardR46) return nullptr;
    const auto all = New<RewardEntry>(*won.BattleCurrencyRewardR46);
    if (won.BattleCurrencyRewardByEnforcer) all->Amount += won.BattleCurrencyRewardByEnforcer->Amount;
    return all;
}

void PostMatchController_r16::ReportMatch(bool isInBook)
{
    const GameStateData& state = PlayerInfoScript::State();
    const Ref<LKGame_R50>& battle = LKGame_R50::Instance();
    LKAnalyticsManager& reports = *LKAnalyticsManager::Instance();
    if (battle) {
        reports.SetBattleEvent("player_end_hp", HealthOf(battle->UserPlayers));
        reports.SetBattleEvent("opponent_end_hp", HealthOf(battle->OpponentPlayers));
    }
    const Ptr<QuestData>& quest = state.CurrentActiveQuest;
    if (!isInBook) {
        const Ptr<FightCard> card = state.IsFightCard && quest && quest->Chapter() && FightCardManager::HasInstance()
                                        ? FightCardManager::Instance()->GetFightCardOfChapterID(quest->Chapter()->ID)
                                        : nullptr;
        m_fightCardTransactionID = card ? card->TransactionID : "";
        const List<int> needed = RewardManager::GetListOfRequiredGemCount();
        const List<Ptr<RewardEntry>>& loot = RewardManager::mQuestRewards.ItemLooted;
        for (size_t i = 0; i < std::min(needed.size(), loot.size()) && RewardManager::GetDestroyedLootGemCount() >= needed[i]; ++i)
            Report(loot[i], "loot_box");
    }
    for (const Ptr<RewardEntry>& bonus : mentorRewardLst)
        if (bonus && bonus->itemID != "score") Report(bonus, "enforcer_ss_boost");
    if (isInBook) Report(GetScoreWithEnforcers(), "battle_reward_scoring");
    const bool isBoss = battle && BattleConnectionManager_R50::IsBossBattleMode();
    if (isBoss && !isInBook) reports.TrackFactionBossEvent("battle_end", state.battle_id);
    Report(GetFirstTimeReward(), "one_time_reward");
    Report(nullptr, "", isBoss && !isInBook ? GetMvpTitle(*battle) : "");
}
