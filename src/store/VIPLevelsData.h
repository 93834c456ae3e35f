#pragma once
#include "data/DataManager.h"

// A VIP level, reached with points.
class VIPLevelsData {
public:
    std::string ID; // its number
    int Point = 0, VipTier = 0;
    int HealthBoost = 0, VipPointBoost = 0; // percent, while VIP is active
    void Populate(const Record& record);

    float PercentThrough(int points) const; // towards the next one; 0 to 1
};
class VIPLevelsDataManager : public DataManager<VIPLevelsData> {
    TABLE_MANAGER(VIPLevelsDataManager)
public:
    Ptr<VIPLevelsData> GetVipLevelByVipPoint(int points); // none below the first
};
