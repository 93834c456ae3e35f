#pragma once
#include "battle/session/BattleModeConfigData.h"

struct PlayerAutoPlayInfo {
    bool isUnlocked = false, isEnabled = false; // by the league; as the player has chosen
    Ptr<BattleModeConfigData> configData;       // may be none
};
struct SpeedUpValueRange {
    float minimum = 1, maximum = 1;
};
struct PlayerSpeedUpInfo {
    bool isUnlocked = false;
    float speedUpCurrentValue = 1;
    Ptr<BattleModeConfigData> configData;
    SpeedUpValueRange speedUpValueRange;
};

// Whether a battle may be played by itself, and how fast. The mode None is that of the running battle.
class BattleModeUtil_R58 {
public:
    static Ptr<PlayerAutoPlayInfo> GetPlayerAutoPlayInfo(BattleModeSpecific mode);
    static Ptr<PlayerSpeedUpInfo> GetPlayerSpeedUpInfo(BattleModeSpecific mode);
};
