#pragma once
#include "data/DataManager.h"

// Something that gives experience for the player's rank.
class PlayerRankEventsData {
public:
    std::string ID;
    int XP = 0;
    bool FTEEvent = true; // also while the game is being explained
    void Populate(const Record& record);
};
class PlayerRankEventsDataManager : public DataManager<PlayerRankEventsData> {
    TABLE_MANAGER(PlayerRankEventsDataManager)
};
