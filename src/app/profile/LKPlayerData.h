#pragma once
#include "engine/core/NotBuilt.h"
#include <cstdint>
#include <string>
#include <string_view>

// Who the player is: rank, settings, subscriptions.
class LKPlayerData {
public:
    int GameDifficulty = 0;
    int64_t RankXP = 0;
    std::string MultiplayerPlayerName;
    bool HasSeenGDPR = false; // the terms of use

    bool IsSubscriber(std::string_view subscriptionGroup) const
    {
        NOT_BUILT();
        return false;
    }
};
