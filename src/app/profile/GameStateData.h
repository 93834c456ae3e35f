#pragma once
#include "engine/core/Enum.h"
#include "engine/core/Event.h"
#include "engine/core/Map.h"
#include "engine/core/Ptr.h"
#include "engine/core/Value.h"
#include "superstars/Forward.h"

#include <array>

class ChapterData;
class InvasionMapNodeSlotStateData;
class LKAnalyticsTransaction;
class LKBattleLogEntry;
class LKOpponentData;
class LKTournamentPlayerData;
class QuestData;
class RewardEntry;
class ShardConversionCacheData;
class SidebarLinkData;
class TutorialBlock;
class TutorialState;
enum class FlagEffectType : int;

ENUM(BattleMode, PvE = 0, PvP, FactionFeud, Stipulation, FactionBoss)

// What holds only while the game runs: the battle that runs or comes next, its line-ups, claims and offers of the day.
// A battle of a fight card gets a record of its own.
class GameStateData {
public:
    std::string battle_id;
    // Whether the reply to the end of the battle has been applied; one for each kind.
    bool isPopulatedEndMatchData = false, isPopulatedEndMatchDataR46 = false, isPopulatedEndPVPMatchData = false,
         isPopulatedEndBossMatchData = false;
    int lastMatchStarCount = 0;
    int CacheEarnedVersusCurrency = 0;
    Ptr<QuestData> CurrentActiveQuest;
    Ptr<ChapterData> CurrentActiveQuestChapter;
    Ptr<WrestlerItem> OpponentWrestler;
    List<Ptr<WrestlerItem>> PlayerWrestlers = List<Ptr<WrestlerItem>>(5), OpponentWrestlers = List<Ptr<WrestlerItem>>(5);
    bool IsPVP = false, IsFightCard = false, IsFactionFeud = false, IsFactionBoss = false, IsInvasion = false;
    bool IsLoadingFFHome = false;
    Ptr<LKBattleLogEntry> RevengeEntry;
    Ptr<LKOpponentData> PVPOpponent, InvasionOpponent;
    std::string pvpMatchId;
    int ActiveQuestBonus = 0;
    Ptr<TutorialState> ActiveTutorialState;
    Ptr<TutorialBlock> currentTutorialBlock;
    List<Ptr<QuestData>> NextQuests;
    std::string PreviouslyFailedQuestID;
    int FailedQuestCount = 0;

    Ptr<InvasionMapNodeSlotStateData> InvasionSlot; // for which he fights
    bool InvasionBattleRetry = false;
    int64_t invasionExpectedEndTime = 0;
    std::string currentInvasionBattleId;
    List<int> InvasionRewardPoints;
    List<Ptr<RewardEntry>> InvasionLootBoxRewardEntries;
    std::string InvasionSingleTeamWrestlerData;
    List<std::string> InvasionTagTeamWrestlerData;
    bool JustTakenNode = false, JustTakenCity = false;
    Map<std::string, int> CityTakenTime;

    bool isActiveGeneral = false, isSchedule = false, isActiveFaction = false, isActiveFactionFeud = false; // notifications
    int streak_days = 0;
    int64_t last_claim_daily_ts = 0;
    bool isClaimedDaily = false;
    int order = 1, chance_multiplier = 0;
    Map<std::string, Ptr<SidebarLinkData>> listNormalOffers;
    int UponLoginTriggerPoint = 0;
    Map<std::string, std::string> listNameTriggerPoint, TrackScreenTriggerPoint;
    std::string TriggerPointId;
    int LastFactionPointQOL = 0, LastPersonalPointQOL = 0;
    std::string NewSSRewardReactivationID;                    // the superstar recruited last
    Ptr<ShardConversionCacheData> shardConversionCacheData;   // waits for the next evolution
    Ptr<LKAnalyticsTransaction> shard6sTransaction;           // of an evolution that spends shards
    Map<std::string, Ptr<LKTournamentPlayerData>> versusData; // by tourney
    Event<> onSetBattleModeCallback;

    void SetActiveQuest(const Ptr<QuestData>& quest, const Ptr<ChapterData>& chapter);
    // Campaign battles have no flag of their own.
    void SetPveBattleMode(bool value, bool setOthers = true, bool invokeCallback = false)
    {
        SetMode(nullptr, value, setOthers, invokeCallback);
    }
    void SetPvpBattleMode(bool value, bool setOthers = true, bool invokeCallback = false)
    {
        SetMode(&IsPVP, value, setOthers, invokeCallback);
    }
    void SetFightCardBattleMode(bool value, bool setOthers = true, bool invokeCallback = false)
    {
        SetMode(&IsFightCard, value, setOthers, invokeCallback);
    }
    void SetFactionFeudBattleMode(bool value, bool setOthers = true, bool invokeCallback = false)
    {
        SetMode(&IsFactionFeud, value, setOthers, invokeCallback);
    }
    void SetFactionBossBattleMode(bool value, bool setOthers = true, bool invokeCallback = false)
    {
        SetMode(&IsFactionBoss, value, setOthers, invokeCallback);
    }
    void SetInvasionBattleMode(bool value, bool setOthers = true, bool invokeCallback = false)
    {
        SetMode(&IsInvasion, value, setOthers, invokeCallback);
    }
    void ClearBattleMode() { IsPVP = IsFightCard = IsFactionFeud = IsFactionBoss = IsInvasion = false; }
    void RegisterOnSetBattleModeCallback(Callback<> callback) { onSetBattleModeCallback += std::move(callback); }
    void UnRegisterOnSetBattleModeCallback(const Callback<>& callback) { onSetBattleModeCallback -= callback; }
    static BattleMode GetCurrentBattleMode();
    FlagEffectType GetFlagMode() const; // which flags and posters count in it
    MomentPosterGameMode GetPosterMode() const;

    static int MainTotalInvasionPoint();
    Ptr<WrestlerItem> invasionSingleWrestler() const;
    List<Ptr<WrestlerItem>> invasionTagTeamWrestlers() const;
    void SetNotificationConfig(const Value& config, bool checkToSetResurfaceTime = false);
    bool HasClaimableRewards() const;               // for the daily claim on the home
    int CountShowdownCoins(int& cachedCoins) const; // those of the claim; `cachedCoins`: the limit up to which they count as earned

private:
    void SetMode(bool* flag, bool value, bool setOthers, bool invokeCallback);
};
