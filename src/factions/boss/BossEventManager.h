#pragma once
#include "core/Singleton.h"
#include "engine/core/Enum.h"
#include "engine/core/Event.h"
#include "net/TFServerOp.h"

class BossAbilityItem;
class BossEventData;
class BossItem;
class FBBossShopBadge_R55;
class FBGroupFactionQuest_R55;
class FBPlayerJoinRoomBadge_R55;
class FBScoutMissionBadge_R55;

// The current event against the faction boss. It alone keeps time: who wants to know that a phase begins, listens here.
class BossEventManager : public Singleton<BossEventManager> {
    COMPONENT(BossEventManager, Singleton<BossEventManager>)
public:
    ENUM_IN_CLASS(Phase, None = 0, FactionGroupQuest, ScoutMissionNotStarted, ScoutMission, ScoutMissionEnded, BattleBoss, ReviewPeriod)

    // ---- By the server's clock

    Phase GetCurrentEventPhase() const; // None without an event
    static bool IsEventRunning() { return HasInstance() && Instance()->GetCurrentEventPhase() != Phase::None; }
    bool IsActive() const;            // from its first phase to the end of the review
    bool IsBossEventPlayable() const; // from its first phase to the end of the battle
    bool InScoutMissionPhase() const; // also while the battle is still to come
    bool InBattleBossPhase() const { return GetCurrentEventPhase() == Phase::BattleBoss; }
    int64_t GetBossBattleStartTime() const;                      // Unix seconds; -1 without an event
    std::optional<int64_t> GetTimeUntilBattlePhaseStart() const; // seconds; none for who will not fight, or fights already

    Event<> OnScoutMissionPhaseStart, OnBattleBossPhaseStart, OnBattleBossPhaseEnd;
    Event<> OnEventEnd; // there is no event any more

    // ---- Its bosses, the easiest first

    const List<Ptr<BossItem>>& GetActiveBosses();
    Ptr<BossItem> GetHighestLevelBoss(); // may be none, as the next
    Ptr<BossItem> GetMinimumLevelBossByAttribute(std::string_view attributeId);
    Ptr<BossItem> GetMinimumLevelBossByAbility(std::string_view abilityId);

    // ---- What the server sends

    void ParseEventData(const Value& event);
    void ParseUserData(const Value& data);
    void HandleBoostReward(const Value& data);
    void OnFactionUpdated(); // asks for the event of the player's faction
    void GetActiveEvent(MessageCallback callback = nullptr);
    void GetScoutMissionData(MessageCallback callback = nullptr);
    void GetBoostRewards(MessageCallback callback = nullptr);

    // ---- Badges; none without an event

    void OnParseScoutMissionData(); // called once the missions are there
    Ptr<FBBossShopBadge_R55> bossShopBadge;
    Ptr<FBGroupFactionQuest_R55> groupFactionQuestBadge;
    Ptr<FBPlayerJoinRoomBadge_R55> playerJoinRoomBadge;
    Ptr<FBScoutMissionBadge_R55> scoutMissionBadge;

    Ptr<BossEventData> currentBossEvent;
    bool BossEventUnlocked = false; // by the quests of the player's faction
    std::string PrivateIP;          // the machine that holds its lobby, behind the hub
    std::string previousEventID;
    List<std::string> previousLeaderBossIDs; // rows of BossLeaderboardData, of the event before

    void OnFrame() override;

private:
    enum class Wait { None, ScoutMission, BattleBoss, BattleBossEnd, EventEnd };
    enum class News { Event, ScoutMissions, ScoutingBegins, BattleBegins, BattleEnds, EventEnds };

    void InitFactionBossBadge(); // those that are missing
    void TellBadges(News news);
    int64_t EndOf(Wait wait) const;
    void EndWait();
    void FinishEvent();

    List<Ptr<BossItem>> activeBosses;
    List<std::string> m_activeBossIDs; // of which they were made
    Wait m_wait = Wait::None;          // for the next phase
    float totalElapsedSeconds = 0;     // since the clock was last looked at
    int timeLoop = 0;                  // seconds until it is again
};
