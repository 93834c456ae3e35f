#pragma once
#include "engine/core/Enum.h"
#include "engine/core/Map.h"

// What one player of a boss battle was best at.
struct PlayerAccoladeInfo {
    ENUM_IN_CLASS(AccoladeType, MostDamage = 0, Healer, Buff, Debuff, MostBBUsed, LeastBBUsed, ShieldBreaker, SpeedUp, MostCleanse,
        BenchWarmer, MostMoveUsed, MostGemDestroy)

    std::string playerId;
    int title = 0; // an AccoladeType, as the battle server sends it
    int score = 0;

    std::string GetTitleDescription() const; // empty for a type that the game does not know
    std::string GetTitleTooltip() const;
};

// Who was best at what in a boss battle.
struct PostMatchAccolade {
    std::string mvpId; // a player's
    Map<std::string, PlayerAccoladeInfo> dictPlayer;
};
