#pragma once
#include "engine/core/NotBuilt.h"

#include <cstdint>
#include <string_view>

// What the player achieves over time.
class GameAchievementDataDataManager {
public:
    static GameAchievementDataDataManager& Instance()
    {
        static GameAchievementDataDataManager instance;
        return instance;
    }
    void SetCurrencyAchievement(std::string_view currency, int64_t gained) { NOT_BUILT(); }
    void CheckRosterSize_FactionMS(int size) { NOT_BUILT(); }
    void CheckLeagueProgressAchievement() { NOT_BUILT(); }
};
