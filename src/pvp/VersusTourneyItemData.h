#pragma once
#include "engine/core/Enum.h"
#include "engine/core/List.h"
#include "engine/core/NotBuilt.h"
#include "engine/core/Ptr.h"

#include <string>

ENUM(GenderRequire, Male = 0, Female, MaleFemale, FemaleMale) // of a pair
ENUM(VersusTag, None = 0, Daily, LO)

// A tournament between players.
class VersusTourneyItemData {
public:
    bool IsActive() const
    {
        NOT_BUILT();
        return false;
    }
    double GetSecondsUntilTournamentEnd() const
    {
        NOT_BUILT();
        return 0;
    }
    int64_t GetNearestStartTime() const // Unix seconds
    {
        NOT_BUILT();
        return 0;
    }

    std::string TourneyID, TourneyDisplayName, BannerTexture, QABDesc, EventCarouselID;
    GenderRequire GenderRequirement = GenderRequire::Male;
    bool IgnoreQuickAccessBar = false;
};

class VersusTourneyDataManager_R36 {
public:
    static VersusTourneyDataManager_R36& Instance()
    {
        static VersusTourneyDataManager_R36 instance;
        return instance;
    }
    List<Ptr<VersusTourneyItemData>> GetActiveTournaments()
    {
        NOT_BUILT();
        return {};
    }
    List<Ptr<VersusTourneyItemData>> GetVisibleTournaments(VersusTag tag)
    {
        NOT_BUILT();
        return {};
    }
};
