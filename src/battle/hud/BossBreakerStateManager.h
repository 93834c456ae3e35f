#pragma once
#include "engine/core/Event.h"
#include "engine/core/List.h"
#include "engine/core/Map.h"
#include "engine/core/Ptr.h"

class BossBreakerData;
class BossBreakerTriggerScriptData;

// How far the boss breaker of one player is charged. The server says so now and then; in between it goes on by itself.
class BossBreakerStateUI : public Shared {
public:
    BossBreakerStateUI(const std::string& bossBreakerId, int bossBreakerLevel);

    // What the server tells of a breaker.
    struct Charge {
        int progress = 0;  // percent; only 0 and 100 count
        int startTime = 0; // epoch seconds
        float speed = 1;
        int modifyChargeTime = 0; // seconds
        int syncProgress = -1;    // percent; -1: none
    };
    void UpdateChargeState(const Charge& charge);
    void InternalUpdateProgress();                                                       // in each frame
    float GetCountdownTimeCharged() const { return (1 - progress) * float(chargeTime); } // seconds
    // The row that says how long it charges; none without row or level.
    static Ptr<BossBreakerTriggerScriptData> GetPrimaryTriggerScriptData(const Ptr<BossBreakerData>& breaker, int bossBreakerLevel);

    Event<float> onProgressChanged; // in each frame
    Event<bool> onStateChanged;     // ready or not
    float progress = 0;             // 1 is full
    int chargeTime = 0;             // seconds
    bool isReady = false;
    bool startCharge = false;
    float speed = 1;
};

// The boss breakers of all players of a battle against a faction's boss.
class BossBreakerStateManager : public Shared {
public:
    void InitBossBreakerStateUI(const std::string& playerId);
    void InitDone(); // all players are known
    void UpdateBossBreakerCharge(const std::string& json);
    Ptr<BossBreakerStateUI> GetBossBreakerStateUI(std::string_view playerId) const { return allPlayersBossBreaker.Get(playerId); }
    void Update();

    Map<std::string, Ptr<BossBreakerStateUI>> allPlayersBossBreaker;
    List<std::string> updateBBChargeCache; // came before the players were known
    bool IsInit = false;
};
