#pragma once
#include "data/DataManager.h"

// What a faction holds after a good feud.
class FactionFeudTrophyData {
public:
    std::string ID;
    std::string trophyBoost; // ids of the boost table, with ";" between
    std::string trophyArt;   // may be empty
    void Populate(const Record& record);
};
class FactionFeudTrophyDataManager : public DataManager<FactionFeudTrophyData> {
    TABLE_MANAGER(FactionFeudTrophyDataManager)
};
