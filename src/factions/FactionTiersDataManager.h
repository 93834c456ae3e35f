#pragma once
#include "engine/core/NotBuilt.h"

// The tiers through which factions rise.
class FactionTiersDataManager {
public:
    static FactionTiersDataManager& Instance()
    {
        static FactionTiersDataManager instance;
        return instance;
    }
    bool isFactionAtTierUpLevel(int level) const
    {
        NOT_BUILT();
        return false;
    }

    bool showedTierUpMissionAvailable = false;
};
