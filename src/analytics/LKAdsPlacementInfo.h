#pragma once
#include "engine/core/Enum.h"

#include <string>

// The places where advertisements may stand.
ENUM(LKAdsPlacementType, Invalid = 0, Home, Map, Carousel, Store, Bulletin, Interstitial)

// How many advertisements a player may see in one place. 0 is no limit; below 0 the place is closed.
struct LKAdsPlacementInfo {
    // Takes the limits of "Home:3:10" and answers its place; Invalid when it names none.
    LKAdsPlacementType parse(std::string_view text);
    bool isAllowed(int dailyCount, int lifetimeCount) const;

    // What the mediators call a placement; empty for one that the game's list of zones lacks.
    static std::string getZoneId(std::string_view placementKey);

    int dailyLimit = 0, lifetimeLimit = 0;
};
