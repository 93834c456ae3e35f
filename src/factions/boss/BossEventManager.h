#pragma once
#include "core/Singleton.h"
#include "engine/core/Enum.h"
#include "engine/core/Event.h"

class BossEventData;
class BossItem;
class FBBossShopBadge_R55;

// The current event against the faction boss.
class BossEventManager : public Singleton<BossEventManager> {
    COMPONENT(BossEventManager, Singleton<BossEventManager>)
public:
    ENUM_IN_CLASS(Phase, None = 0, FactionGroupQuest, ScoutMissionNotStarted, ScoutMission, ScoutMissionEnded, BattleBoss, ReviewPeriod)

    Phase GetCurrentEventPhase() const; // by the server's clock; None without an event
    static bool IsEventRunning() { return HasInstance() && Instance()->GetCurrentEventPhase() != Phase::None; }
    bool IsBossEventPlayable() const; // from its first phase to the end of the battle
    bool InScoutMissionPhase() const; // also while the battle is still to come
    bool InBattleBossPhase() const { return GetCurrentEventPhase() == Phase::BattleBoss; }
    bool BossEventUnlocked();
    void OnFactionUpdated();                   // asks for the event of the player's faction
    Ptr<BossItem> GetHighestLevelBoss() const; // that the faction can fight; may be none

    Ptr<BossEventData> currentBossEvent;
    Ptr<FBBossShopBadge_R55> bossShopBadge; // none without an event
    std::string PrivateIP;                  // the machine that holds its lobby, behind the hub
    Event<> onScoutPhaseStart, onBattlePhaseStart, onBattlePhaseEnd;
};
