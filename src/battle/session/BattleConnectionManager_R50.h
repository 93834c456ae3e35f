#pragma once
#include "core/Singleton.h"
#include "engine/core/Enum.h"

// The session with the battle server: connecting, sending intents, receiving frames.
class BattleConnectionManager_R50 : public Singleton<BattleConnectionManager_R50> {
    COMPONENT(BattleConnectionManager_R50, Singleton<BattleConnectionManager_R50>)
public:
    ENUM_IN_CLASS(BattleType, Pvp = 0, Pve, Factionfued, Versus, Stipulation, BossMode)

    void OnCreated() override;
    static bool IsBossBattleMode();
    static bool IsInBattleScene();
    void SetDisconnectedBossBattle();
    void UnlockInput(bool force);

    BattleType battleType = BattleType::Pve;
    bool shouldSkipAnim = false; // the animations of steps are skipped
    bool isConnectingToServer = false;
    bool isConnectedToBattleSocket = false;
    bool isFinishedPlayerIntroAnim = true; // false while the player's entrance plays
    bool skipIntroAnim = false;
};
