#pragma once
#include "engine/core/DateTime.h"
#include "engine/core/List.h"
#include "engine/core/NotBuilt.h"
#include "engine/core/Ptr.h"

#include <string>

// A gacha as the tables describe it.
class GachaEventData {
public:
    std::string ID, Currency, EventCarouselID;
    bool HideTimer = false;
    int Cost = 0;
    DateTime StartTime, EndTime;
    int leagueLevel = 1; // of the player when it began
    List<std::string> topRewards;
};

// One that is there now.
class GachaEventStatus {
public:
    Ptr<GachaEventData> Event;
    bool Active = false, LimitedTimeGacha = false;
};

class GachaEventDataManager {
public:
    static GachaEventDataManager& Instance()
    {
        static GachaEventDataManager instance;
        return instance;
    }
    List<Ptr<GachaEventData>>& GetDatabase()
    {
        NOT_BUILT();
        return m_rows;
    }
    List<Ptr<GachaEventStatus>> GetCurrentEvents()
    {
        NOT_BUILT();
        return {};
    }

private:
    List<Ptr<GachaEventData>> m_rows;
};
