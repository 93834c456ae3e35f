#pragma once
#include "core/Singleton.h"
#include "engine/core/Event.h"

class BossEventData;
class BossItem;
class FBBossShopBadge_R55;

// The current event against the faction boss.
class BossEventManager : public Singleton<BossEventManager> {
    COMPONENT(BossEventManager, Singleton<BossEventManager>)
public:
    bool IsBossEventPlayable();
    bool InScoutMissionPhase();
    bool InBattleBossPhase();
    bool BossEventUnlocked();
    static bool IsEventRunning();              // there is one, and its last phase has not ended
    Ptr<BossItem> GetHighestLevelBoss() const; // that the faction can fight; may be none

    Ptr<BossEventData> currentBossEvent;
    Ptr<FBBossShopBadge_R55> bossShopBadge; // none without an event
    std::string PrivateIP;                  // the machine that holds its lobby, behind the hub
    Event<> onScoutPhaseStart, onBattlePhaseStart, onBattlePhaseEnd;
};
