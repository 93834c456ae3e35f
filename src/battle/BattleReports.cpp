#include "battle/BattleReports.h"

#include "analytics/BattleDataTrack.h"
#include "analytics/BattlePace.h"
#include "analytics/LKAnalyticsManager.h"
#include "analytics/LKAnalyticsTransaction.h"
#include "app/profile/GameStateData.h"
#include "app/profile/LKPlayerData.h"
#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "app/startup/SceneFlowManager.h"
#include "battle/BattleRecord.h"
#include "battle/rules/BattleScore.h"
#include "battle/rules/BattleScoreData.h"
#include "battle/rules/BattleScoreManager.h"
#include "battle/rules/ConsumableData.h"
#include "battle/rules/EnforcerSlot.h"
#include "battle/rules/PlayerState.h"
#include "battle/session/GameState.h"
#include "battle/session/LKGame_R50.h"
#include "campaign/ChapterData.h"
#include "campaign/ChapterProgress_R46.h"
#include "campaign/QuestData.h"
#include "core/TFUtils.h"
#include "core/ZQXLocalization.h"
#include "engine/core/Format.h"
#include "engine/core/Json.h"
#include "engine/core/Log.h"
#include "engine/core/Numbers.h"
#include "factions/boss/lobby/FBLobbyManager_R53.h"
#include "factions/feud/FactionFeudManager.h"
#include "factions/feud/FactionFeudMatchup.h"
#include "items/RewardEntry.h"
#include "net/ICMultiplayer.h"
#include "pvp/LKBattleReward.h"
#include "pvp/LKTournamentPlayerData.h"
#include "pvp/PVPHubController.h"
#include "pvp/VersusTourneyItemData.h"
#include "superstars/model/ShardDataManager.h"
#include "superstars/model/Trainer.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/rows/PosterData.h"
#include "superstars/rows/WrestlerData.h"

static BattleRecord& Record() { return BattleRecord::Current(); }
static int64_t NowInSeconds() { return TFUtils::EpochTime(); }

// ---- On the way. Each event goes out at once.

void LKAnalyticsManager::TrackBattleActionEvent(const std::string& action, const std::string& data)
{
    Report("battle_action", {{"battle_action_name", action}, {"battle_action_data", data}});
}
void LKAnalyticsManager::TrackBattlePhaseEvent(const std::string& phase, const std::string& data, double seconds, const std::string& replay)
{
    Report("battle_action", {{"battle_action_name", phase}, {"battle_action_data", data}, {"battle_replay_actions", replay},
                                {"battle_action_response_time", seconds}});
}
void LKAnalyticsManager::TrackBattleStartEvent(const std::string& battleInfo, const std::string& domain)
{
    Guarded("battle_action", [&] {
        const Value info = Json::Parse(battleInfo), fields = ValueMap{{"battle_action_name", "StartBattle"}};
        const std::pair<const char*, const char*> sides[] = {{"playerWrestlersList", ""}, {"opponentWrestlersList", "opponent_"}};
        for (const auto& [list, start] : sides) {
            const Value* team = info.IsMap() ? info.Find(list) : nullptr;
            for (int i = 0; team && team->IsList() && i < team->Count(); ++i)
                if (const Value& one = (*team)[size_t(i)]; one.IsMap() && one.Contains("ID"))
                    fields.Set(Format("{0}ss_{1}_id", start, i + 1), ShardDataManager::GetLongKey(one["ID"].Text()));
        }
        const Ptr<QuestData>& quest = PlayerInfoScript::State().CurrentActiveQuest;
        fields.Set("battle_domain", domain);
        fields.Set("stage_id", quest ? std::string(quest->ID) : "");
        fields.Set("battle_info", battleInfo);
        ReportMap("battle_action", fields);
    });
}
void LKAnalyticsManager::TrackEventFromBattleLogic(const List<std::string>& data)
{
    if (data.Count() < 2 || data[0] != "AIPickGemTimeout") return;
    Report("battle_action",
        {{"logic_ai_type", "PickGem"}, {"logic_ai_battle_id", PlayerInfoScript::State().battle_id}, {"logic_ai_move", data[1]}});
}
void LKAnalyticsManager::TrackBattleNetwork(const std::string& url, double seconds, int status, const std::string& reply)
{
    Report("battle_network", {{"b_request_url", url}, {"b_response_in", seconds}, {"b_http_status_code", status}, {"b_more_info", reply}});
}
void LKAnalyticsManager::TrackBattleStartTimeEvent(double seconds, const std::string& battleType)
{
    Report("battle_start_time", {{"battle_start_time_value", seconds}, {"battle_type_value", battleType}});
}
void LKAnalyticsManager::TrackAppStateChangeEvent(const std::string& name, bool value, bool isInBattle)
{
    Report("app_state_change", {{"app_state_name", name}, {"app_state_value", value}, {"app_state_is_in_battle", isInBattle}});
}

// ---- Failures

void LKAnalyticsManager::TrackBattleConnectSocketErrorEvent(const std::string& error, const std::string& domain)
{
    LogWarning("The battle cannot begin: " + error);
    Report("battle_connect_error", {{"battle_connect_error_domain", domain}, {"battle_connect_error_message", error}});
}
void LKAnalyticsManager::TrackBattleLogicStuckOrNREEvent(
    const std::string& battleType, const std::string& battleId, const std::string& errorType, const std::string& replay)
{
    LogWarning("A battle is stuck: " + errorType);
    Report("battle_logic_stuck", {{"battle_logic_stuck_type", battleType}, {"battle_logic_stuck_battle_id", battleId},
                                     {"battle_logic_stuck_error_type", errorType}, {"battle_logic_stuck_replay_data", replay}});
}
void LKAnalyticsManager::TrackBattleClientExceptionEvent(
    const std::string& battleType, const std::string& battleId, const std::string& error)
{
    Report("battle_client_exception", {{"battle_client_exception_type", battleType}, {"battle_client_exception_battle_id", battleId},
                                          {"battle_client_exception_detail", error}});
}

void LKAnalyticsManager::TrackBattleInvalidAction(const std::string& info)
{
    Report("battle_invalid_action", {{"battle_invalid_action_info", info}});
}

// ---- What it brings

Ptr<LKAnalyticsTransaction> LKAnalyticsManager::SetBasicInfoForBattleGameTransaction()
{
    const GameStateData& state = PlayerInfoScript::State();
    if (state.IsInvasion) return LKAnalyticsTransaction::Make("battle", "Invasion");
    const Ptr<QuestData>& quest = state.CurrentActiveQuest;
    const bool isLimited = quest && quest->Chapter() && quest->Chapter()->LimitedTimeChapter();
    const Value extra = ValueMap();
    if (quest) extra.Set("stage_id", quest->ID);
    const Ref<LKGame_R50>& battle = LKGame_R50::Instance();
    extra.Set("context", battle && battle->UserPlayers.Count() == 1 ? "Single" : "Tag Team");
    extra.Set("battle_id", GetStoredBattleID());
    return LKAnalyticsTransaction::Make("battle", isLimited ? "Limited Time Quest" : "PvE", extra);
}
void LKAnalyticsManager::ResetBotPuzzleState() { BattlePace::Current().botPuzzleShowed = BattlePace::Current().botPuzzleSolved = false; }

// ---- The record of the battle: its beginning

std::string LKAnalyticsManager::GetStoredBattleID() { return Record().Text("battle_id"); }

void LKAnalyticsManager::SetParametersForBattleDataTrack(int opponentTalent)
{
    Guarded("the record of a battle", [&] { Record().Begin(opponentTalent); });
}
void LKAnalyticsManager::RenewParametersForBattleDataTrack(int healthOfFirstOpponent)
{
    Guarded("the record of a battle", [] { Record().Renew(); });
    Record().Set("opponent_ss_1_health_start", healthOfFirstOpponent);
}
void LKAnalyticsManager::SetLoadingTimeParametersForBattleDataTrack()
{
    if (!Record().IsOpen()) SetParametersForBattleDataTrack(-1);
    Record().Set("load_time", NowInSeconds() - Record().loadingStartTime);
    Record().Keep();
}
void LKAnalyticsManager::SetBattleStartTimeForBattleDataTrack() { Record().startTime = NowInSeconds(); }

// ---- What happens in it

void LKAnalyticsManager::SetBattleEvent(const std::string& key, const Value& value) { Record().Set(key, value); }
void LKAnalyticsManager::SetTotalHealing(int healing) { Record().Set("healing_done", healing); }
void LKAnalyticsManager::OnReConnected(int times) { Record().Set("times_disconnected", times); }
void LKAnalyticsManager::OnResurrect() { Record().Count("times_revived"); }
void LKAnalyticsManager::OnAutoPlayStateChange(bool isOn) { BattlePace::Current().OnAutoPlay(isOn); }
void LKAnalyticsManager::OnSpeedUpValueChange(float speed) { BattlePace::Current().OnSpeed(speed); }

void LKAnalyticsManager::OnPlayerUseBossBreaker()
{
    Record().Count("bossbreaker_abilities_used");
    LogInfo("fb53 Analytic OnPlayerUseBossBreaker: count: " + Record().Text("bossbreaker_abilities_used"));
    Record().Keep();
}
void LKAnalyticsManager::AddBattlePlayerMovesUsed()
{
    Record().Set("abilities_used", ++Record().movesUsed);
    Record().Keep();
}
void LKAnalyticsManager::AddBattleConsumableUsed(int slot)
{
    std::array<int, 3>& used = Record().consumablesUsed;
    if (slot < 0 || slot >= int(used.size())) return;
    ++used[size_t(slot)];
    const std::string key = "consumable_" + std::to_string(slot + 1);
    const Ptr<ConsumableData> row = ConsumableDataManager::Instance().GetData(Record().Text(key), /*allowNull=*/true);
    Record().Set(key + "_used", used[size_t(slot)]);
    Record().Set(key + "_end_quantity", row ? PlayerInfoScript::Resources().GetCurrencyAmount(row->CurrencyID) : 0);
    Record().Set("total_consumable_used", used[0] + used[1] + used[2]);
}
void LKAnalyticsManager::AddTakenDamageToWrestler(bool isPlayersTurn, const std::string& name, int amount)
{
    Map<std::string, int>& sums = isPlayersTurn ? Record().damageDone : Record().damageTaken;
    sums.Set(name, sums.Get(name) + amount);
}

// ---- Its end

void LKAnalyticsManager::SetWinForBattleDataTrack(bool isVictory)
{
    Record().Set("outcome", isVictory ? "Win" : "Lose");
    Record().Keep();
}
static void SetHealthAtEnd(const char* key, const List<int>& health)
{
    for (int i = 0; i < health.Count(); ++i) Record().Set(Format(key, i + 1), health[size_t(i)]);
    Record().Keep();
}
void LKAnalyticsManager::SetEndHPParametersForBattleDataTrack(const List<int>& health) { SetHealthAtEnd("ss_{0}_health_end", health); }
void LKAnalyticsManager::SetEndHPParametersOpponentForBattleDataTrack(const List<int>& health)
{
    SetHealthAtEnd("opponent_ss_{0}_health_end", health);
}
void LKAnalyticsManager::AddCritDodgeToBattleEndAnalytic(const PlayerState& fighter, int index, bool isOpponent)
{
    const std::string start = Format("{0}ss_{1}_", isOpponent ? "opponent_" : "", index);
    const std::pair<const char*, int> totals[] = {{"critical_gem_damage", fighter.TotalCritGemDmg()},
        {"critical_move_damage", fighter.TotalCritMoveDmg()}, {"critical_gem_chance", fighter.TotalCritGemChance()},
        {"critical_move_chance", fighter.TotalCritMoveChance()}, {"dodge_gem_chance", fighter.TotalDodgeGemChance()},
        {"dodge_move_chance", fighter.TotalDodgeMoveChance()}};
    for (const auto& [key, total] : totals) Record().Set(start + key, total);
}
void LKAnalyticsManager::SetBattleDurationForBattleDataTrack()
{
    if (Record().startTime > 0) Record().Set("duration", NowInSeconds() - Record().startTime); // it may end during the entrance
}

static void AddElo(const std::string& kind)
{
    const Ptr<LKTournamentPlayerData> last = ICMultiplayer::LastTournamentPlayerData();
    int elo = last ? last->elo : -1;
    if (kind == "PvP") {
        const Ptr<LKBattleReward>& reward = ICMultiplayer::lastPVPBattleReward;
        elo = reward ? reward->elo : -1;
        if (reward) LKAnalyticsManager::SetProperty("elo_score", elo);
        Record().Set("extra_health", reward ? reward->extraHealth : 0);
        if (const Ref<PVPHubController>& hub = PVPHubController::Instance(); hub && hub->CurrentTournament)
            Record().Set("pvp_tournament_id", hub->CurrentTournament->ID);
    }
    Record().Set("elo_end", elo);
}

static void AddFighters(const LKGame_R50& battle)
{
    for (int i = 0; i < battle.UserPlayers.Count(); ++i) {
        const Ptr<PlayerState>& fighter = battle.UserPlayers[size_t(i)];
        if (!fighter || !fighter->Wrestler || !fighter->Wrestler->Form) continue;
        const std::string name = fighter->Wrestler->Form->Name();
        if (!Record().damageTaken.Contains(name) || !Record().damageDone.Contains(name)) continue;
        Record().Set(Format("ss_{0}_damage_taken", i + 1), Record().damageTaken.Get(name));
        Record().Set(Format("ss_{0}_damage_done", i + 1), Record().damageDone.Get(name));
    }
    for (const char* key : {"opponent_ss_1_id", "opponent_ss_2_id"}) Record().Set(key, "");
    for (int i = 0; i < battle.OpponentPlayers.Count(); ++i)
        if (const Ptr<PlayerState>& foe = battle.OpponentPlayers[size_t(i)]; foe && foe->Wrestler)
            Record().Set(Format("opponent_ss_{0}_id", i + 1), BattleRecord::LongIdOf(*foe->Wrestler));
}

// Score that a mentor has added, under the name that it has in that kind of battle.
static void AddMentorScores(const LKGame_R50& battle, const std::string& kind, const List<Ptr<RewardEntry>>& added)
{
    const char* name = kind == "PvP"               ? "elo"
                       : kind == "faction_feud"    ? "war_score"
                       : kind == "Ticketed Events" ? "stipulation_score"
                                                   : nullptr;
    if (!name) return;
    for (int i = 0; i < std::min(2, battle.UserPlayers.Count()); ++i) {
        const Ptr<PlayerState>& fighter = battle.UserPlayers[size_t(i)];
        const Ptr<Trainer> mentor = fighter && fighter->Wrestler ? fighter->Wrestler->GetMentor() : nullptr;
        for (const Ptr<RewardEntry>& one : added)
            if (mentor && one->itemID == "score" && one->MentorWrestlerItem && one->MentorWrestlerItem == mentor->wrestler())
                Record().Set(Format("ss_{0}_{1}_mentor_1_boost", i + 1, name), one->Amount);
    }
}

static void AddCounts(const LKGame_R50& battle)
{
    if (battle.Teams.Count() < 2) return;
    const LKGame_R50::TeamInfo &own = battle.Teams[0], &foes = battle.Teams[1];
    const bool isOwnEnd = battle.outcomeTrigger != OutcomeTrigger::none && battle.outcomeTrigger != OutcomeTrigger::debug_menu;
    const std::string quit = BattleRecord::OutcomeOfQuit();
    int turns = 0;
    for (const Ptr<PlayerState>& fighter : own.players) turns += fighter ? fighter->TurnCount : 0;
    Record().Set("gems_matched", own.gemCount);
    Record().Set("opponent_gems_matched", foes.gemCount);
    Record().Set("outcome_trigger", quit == "defeat_all" || !isOwnEnd ? quit : std::string(NameOf(battle.outcomeTrigger)));
    Record().Set("turns", turns);
    Record().Set("player_kicks", own.pinnedKickoutCount);
    Record().Set("opponent_kicks", foes.pinnedKickoutCount);
}

// In a chapter for VIPs. Their fight cards have a type of their own.
static void AddPremium()
{
    const Ptr<QuestData>& quest = PlayerInfoScript::State().CurrentActiveQuest;
    const Ptr<ChapterData> chapter = quest ? quest->Chapter() : nullptr;
    if (!chapter || chapter->VipReq() <= 0 || chapter->IsFightCard()) return;
    Record().Set("battle_type", "premium_pve");
    const Ref<LKGame_R50>& battle = LKGame_R50::Instance();
    if (!battle) return;
    Record().Set("vip_loot_gems_collected", battle->vipLootGemsCollected);
    for (int i = 0; i < std::min(2, battle->UserPlayers.Count()); ++i)
        if (const Ptr<PlayerState>& fighter = battle->UserPlayers[size_t(i)]; fighter && fighter->Wrestler && fighter->Wrestler->Form)
            Record().Set(Format("is_sgss_{0}", i + 1), fighter->Wrestler->Form->isJQVS());
}

// Only tourneys, bosses and the way back have one.
static void AddTournament(const std::string& kind)
{
    const std::string challenge = BattleRecord::ChallengeOfReturning();
    if (!challenge.empty()) Record().Set("tournament_id", challenge);
    else if (kind != "PvP" && kind != "faction_boss" && Record().Text("battle_subtype") != "reactivation")
        Record().fields.Map().Remove("tournament_id");
}

static void AddScores(const BattleDataTrack& track)
{
    Record().Set("war_score", track.warScore);
    for (const char* key : {"damage_score", "ss_defeat_score", "match_4_score", "match_5_score"})
        Record().Set(key, track.scoreBreakdown.IsMap() ? Value(TFUtils::LoadInt(track.scoreBreakdown, key, 0)) : Value());
    Record().Set("stars", track.stars);
    Record().Set("outcome", track.isVictory ? "Win" : "Lose");
    Record().Set("loot_gems_collected", track.lootGems);
}

static void AddResult(const BattleDataTrack& track)
{
    const std::string kind = Record().Text("battle_type");
    AddElo(kind);
    if (const Ptr<BattleScore> score = BattleScoreManager::Score(); score && kind == "Ticketed Events")
        Record().Set("stipulation_score", score->TotalPoint());
    if (!track.mvpTitle.empty()) Record().Set("mvp_title", track.mvpTitle);
    AddScores(track);
    if (const Ref<LKGame_R50>& battle = LKGame_R50::Instance()) {
        AddFighters(*battle);
        AddMentorScores(*battle, kind, track.mentorRewards);
        AddCounts(*battle);
    }
    if (kind == "faction_feud") {
        const Ptr<FactionFeudMatchup>& team = FactionFeudManager::Instance()->curAllianceMatchup;
        Record().Set("player_points", (team ? team->GetMemberWarScore(PlayerInfoScript::Player().ID) : 0) + track.warScore);
    }
    if (!track.fightCardTransactionID.empty()) Record().Set("transaction_id", track.fightCardTransactionID);
    AddPremium();
    if (const Value* duration = Record().fields.Find("duration"); duration && duration->To<int64_t>() == -1)
        LKAnalyticsManager::SetBattleDurationForBattleDataTrack();
    if (kind == "faction_boss" && LKAnalyticsManager::GetStoredBattleID().empty() && FBLobbyManager_R53::HasInstance())
        Record().Set("battle_id", FBLobbyManager_R53::Instance()->battleId);
    AddTournament(kind);
}

// Points for training come as a poster that brings several.
static int CountReward(const RewardEntry& reward, const std::string& longId)
{
    const bool isTraining = reward.GetItemType() == InventoryItemType::Poster && longId.find("Color_TP ") != longId.npos;
    return isTraining ? reward.ItemRewarded->Poster->TrainingPoint() : reward.Amount;
}

// One event for each reward, under the names that its transaction had.
static void ReportReward(const RewardEntry& reward, const std::string& type)
{
    std::string id = reward.ItemRewarded ? reward.ItemRewarded->GetItemIDForBattleRewardTracking() : "";
    if (id == "DailyGachaToken") id = "VictoryBagSmallR21Token";
    if (id == "VictoryGachaToken") id = "VictoryBagMediumR21Token";
    const std::string item = ShardDataManager::GetLongKey(id.empty() ? reward.itemID : id);
    Record().Set("item_id", item);
    Record().Set(
        "item_name", ShardDataManager::GetLongKey(reward.ItemRewarded ? ZQXLocalization::Get(reward.ItemRewarded->GetItemName()) : ""));
    Record().Set("quantity", reward.Amount);
    if (const ValueList told = Record().rewards.Get(item); !told.empty()) { // whose amount may be that of several rewards
        Record().Set("item_name", told[0]);
        Record().Set("quantity", CountReward(reward, item));
        Record().rewards.Remove(item);
    }
    Record().Set("reward_type", type);
    LKAnalyticsManager::ReportMap("battle_rewards", Record().fields);
}

void LKAnalyticsManager::SendBattleDataTrack(const BattleDataTrack& track)
{
    if (!Record().IsOpen()) return LogWarning("can't send battle analytics when parameters haven't been set");
    Guarded("battle", [&] {
        AddResult(track);
        if (!track.rewardType.empty()) {
            if (track.reward) ReportReward(*track.reward, track.rewardType);
            return;
        }
        for (const auto& [key, value] : BattlePace::Current().Close().Map()) Record().Set(key, value);
        ReportMap("battle", Record().fields);
        Record().Drop();
    });
}

// The game has ended, or was loaded anew, in the midst of a battle: that one is lost, unless its results were there already.
void LKAnalyticsManager::TrySendAutoLoss()
{
    if (Record().IsOpen() ? !SceneFlowManager::InFrontEnd() : !Record().Restore()) return;
    SendBattleDataTrack({.isVictory = Record().Text("outcome") == "Win"});
    Record().Drop(); // also when it could not be told
}
