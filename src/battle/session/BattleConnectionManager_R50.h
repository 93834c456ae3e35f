#pragma once
#include "core/Singleton.h"

// The session with the battle server: connecting, sending intents, receiving frames.
class BattleConnectionManager_R50 : public Singleton<BattleConnectionManager_R50> {
    COMPONENT(BattleConnectionManager_R50, Singleton<BattleConnectionManager_R50>)
public:
    void OnCreated() override;
    static bool IsBossBattleMode();
    static bool IsInBattleScene();
    void SetDisconnectedBossBattle();
    void UnlockInput(bool force);

    bool shouldSkipAnim = false; // the animations of steps are skipped
    bool isConnectingToServer = false;
    bool isConnectedToBattleSocket = false;
    bool isFinishedPlayerIntroAnim = true; // false while the player's entrance plays
    bool skipIntroAnim = false;
};
