#pragma once
#include "data/DataManager.h"
#include "engine/core/NotBuilt.h"
#include "engine/core/Ref.h"

class Image;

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

ENUM(VIPFunctionType, PremiumPvEZoneAccess = 0, HealthPackBoost, PremiumLootBoxBonusTier, PvEHardModeAlwaysUnlocked, AdRemoval, VIPPromotionPrize, VIPPointBoost,
     VIPRoom, Ambush, VIPOffers, PremiumPvEChapters, JQVS, Perk, PremiumRBEZoneAccess, PremiumGBZoneAccess, None)
// Something that VIPs may do.
class VIPFunctionData {
public:
    std::string ID, Icon, Title, Description;
    VIPFunctionType Type = VIPFunctionType::None;
    void Populate(const Record& record);
};
class VIPFunctionDataManager : public DataManager<VIPFunctionData> {
    TABLE_MANAGER(VIPFunctionDataManager)
public:
    Ptr<VIPFunctionData> GetVipFunctionByType(VIPFunctionType type)
    {
        return Find([&](const VIPFunctionData& row) { return row.Type == type; });
    }
};
