#pragma once
#include "engine/core/Enum.h"
#include "engine/core/List.h"
#include "engine/core/NotBuilt.h"
#include "engine/core/Ptr.h"

#include <string>

class CSSTourDataBase_R48;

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
    Ptr<CSSTourDataBase_R48> GetCSSTourData() const // none without a contest
    {
        NOT_BUILT();
        return nullptr;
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
    Ptr<VersusTourneyItemData> GetData(std::string_view id)
    {
        NOT_BUILT();
        return nullptr;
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
