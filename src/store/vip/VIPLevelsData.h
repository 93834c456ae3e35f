#pragma once
#include "data/DataManager.h"

enum class QuestLineEnum : int;

// A VIP level, reached with points.
class VIPLevelsData {
public:
    std::string ID; // its number
    int Point = 0, VipTier = 0;
    int HealthBoost = 0, VipPointBoost = 0; // percent, while VIP is active
    int LootBoxBonus = 0;                   // more loot boxes for a won battle
    std::string LootBoxMatchType;           // of these kinds: "Main,Daily"
    void Populate(const Record& record);

    bool IsContainsLootBoxMatchType(QuestLineEnum kind) const;
    float PercentThrough(int points) const; // towards the next one; 0 to 1
};
class VIPLevelsDataManager : public DataManager<VIPLevelsData> {
    TABLE_MANAGER(VIPLevelsDataManager)
public:
    Ptr<VIPLevelsData> GetVipLevelByVipPoint(int points); // none below the first
};
