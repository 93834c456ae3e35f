// PostMatchController_r16: what the makers hear of a match.
#include "analytics/BattleDataTrack.h"
#include "app/profile/GameStateData.h"
#include "app/profile/LKPlayerData.h"
#include "app/profile/PlayerInfoScript.h"
#include "battle/BattleReports.h"
#include "battle/results/PostMatchController_r16.h"
#include "battle/results/RewardManager.h"
#include "battle/rules/PlayerState.h"
#include "battle/session/BattleConnectionManager_R50.h"
#include "battle/session/LKGame_R50.h"
#include "campaign/ChapterData.h"
#include "campaign/QuestData.h"
#include "factions/boss/lobby/BossLobbyReports.h"
#include "factions/boss/lobby/FBLobbyManager_R53.h"
#include "factions/boss/lobby/FBRoomData_R53.h"
#include "factions/boss/PostMatchAccolade.h"
#include "items/RewardEntry.h"
#include "pvp/cards/FightCard.h"
#include "pvp/cards/FightCardManager.h"
#include "superstars/model/Trainer.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/rows/TrainerData.h"

void PostMatchController_r16::Report(const Ptr<RewardEntry>& reward, std::string_view rewardType, std::string_view mvpTitle)
{
    if (!reward && !rewardType.empty()) return;
    LKAnalyticsManager::SendBattleDataTrack({.isVictory = isVictory,
        .stars = PlayerInfoScript::State().lastMatchStarCount,
        .lootGems = RewardManager::GetDestroyedLootGemCount(),
        .warScore = matchWarScore.value_or(0),
        .scoreBreakdown = scoreBreakdown,
        .fightCardTransactionID = m_fightCardTransactionID,
        .reward = reward,
        .rewardType = std::string(rewardType),
        .mvpTitle = std::string(mvpTitle),
        .mentorRewards = mentorRewardLst});
}

static List<int> ReportFighters(const List<Ptr<PlayerState>>& fighters, bool areOpponents)
{
    List<int> health;
    for (size_t i = 0; i < fighters.size(); ++i) {
        if (!fighters[i]) continue;
        health.Add(fighters[i]->HP());
        LKAnalyticsManager::AddCritDodgeToBattleEndAnalytic(*fighters[i], int(i) + 1, areOpponents);
    }
    return health;
}

static std::string GetMvpTitle()
{
    const Ref<LKGame_R50>& battle = LKGame_R50::Instance();
    if (!battle || !battle->fbRoomData || !battle->postMatchAccolade) return {};
    const PlayerAccoladeInfo* accolade = battle->postMatchAccolade->dictPlayer.Find(PlayerInfoScript::Player().ID);
    return accolade ? accolade->GetTitleDescription() : "";
}

static void TrackFactionBossEventBattleFinish()
{
    if (!FBLobbyManager_R53::HasInstance()) return;
    const Ptr<FBRoomData_R53> room = FBLobbyManager_R53::Instance()->GetStartedRoomData();
    const Ptr<FBRoomSlotData_R53> own = FBLobbyManager_R53::Instance()->GetPlayerSlot(room);
    if (own) LKAnalyticsManager::TrackFactionBossEvent("battle_end", *room, *own);
}

static Ptr<RewardEntry> GetScoreWithEnforcers()
{
    const RewardManager::QuestRewards& won = RewardManager::mQuestRewards;
    if (!won.BattleCurrencyRewardR46) return nullptr;
    const auto all = New<RewardEntry>(*won.BattleCurrencyRewardR46);
    if (won.BattleCurrencyRewardByEnforcer) all->Amount += won.BattleCurrencyRewardByEnforcer->Amount;
    return all;
}

// What mentors have added stands in the order of their superstars.
void PostMatchController_r16::ReportMentors()
{
    const Ref<LKGame_R50>& battle = LKGame_R50::Instance();
    if (!battle) return;
    for (size_t i = 0; i < std::min(battle->UserPlayers.size(), mentorRewardLst.size()); ++i) {
        const Ptr<PlayerState>& fighter = battle->UserPlayers[i];
        const Ptr<Trainer> mentor = fighter && fighter->Wrestler ? fighter->Wrestler->GetMentor() : nullptr;
        if (mentor && TrainerDataManager::Instance().GetMentorData(mentor) && mentorRewardLst[i]->itemID != "score")
            Report(mentorRewardLst[i], "enforcer_ss_boost");
    }
}

void PostMatchController_r16::ReportMatch(bool isInBook)
{
    const GameStateData& state = PlayerInfoScript::State();
    LKAnalyticsManager::SetWinForBattleDataTrack(isVictory);
    if (const Ref<LKGame_R50>& battle = LKGame_R50::Instance()) {
        LKAnalyticsManager::SetEndHPParametersForBattleDataTrack(ReportFighters(battle->UserPlayers, /*areOpponents=*/false));
        LKAnalyticsManager::SetEndHPParametersOpponentForBattleDataTrack(ReportFighters(battle->OpponentPlayers, /*areOpponents=*/true));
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
    ReportMentors();
    if (isInBook) Report(GetScoreWithEnforcers(), "battle_reward_scoring");
    const bool isBoss = !isInBook && BattleConnectionManager_R50::IsBossBattleMode();
    if (isBoss) TrackFactionBossEventBattleFinish();
    LKAnalyticsManager::SetBattleDurationForBattleDataTrack();
    Report(GetFirstTimeReward(), "one_time_reward");
    Report(nullptr, "", isBoss ? GetMvpTitle() : "");
    if (isInBook) LKAnalyticsManager::SendDataTrackForTicketedBattle();
}
