#pragma once
#include "battle/session/BattleModeConfigData.h"

#include <optional>

enum class FlagEffectType : int;

struct PlayerAutoPlayInfo {
    bool isUnlocked = false, isEnabled = false; // by the league; as the player has chosen
    Ptr<BattleModeConfigData> configData;       // may be none
};
struct SpeedUpValueRange {
    float minimum = 0, maximum = 0;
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
    static BattleModeSpecific GetBattleModeSpecific();              // None for battles without these conveniences
    static std::optional<FlagEffectType> GetFlagEffectBattleMode(); // whose flags count; none against a faction's boss
    static bool IsMatchFlagEffectBattleMode(BattleModeSpecific mode, std::optional<FlagEffectType> effect);
    static float GetMaximumSpeedUpFromFlagBoost(float minimum, BattleModeSpecific mode);
    static SpeedUpValueRange GetSpeedUpValueRange(BattleModeSpecific mode);
    static Ptr<PlayerAutoPlayInfo> GetPlayerAutoPlayInfo(BattleModeSpecific mode);
    static Ptr<PlayerSpeedUpInfo> GetPlayerSpeedUpInfo(BattleModeSpecific mode);
    static int GetAutoPlayAiLevel(BattleModeSpecific mode); // 0 without one; the battle server plays by it
    static void VibrateDeviceForAutoplay();                 // the match is over, and the player may have put the device away
};
