#pragma once
#include "data/DataManager.h"

ENUM(VIPFunctionType, PremiumPvEZoneAccess = 0, HealthPackBoost, PremiumLootBoxBonusTier, PvEHardModeAlwaysUnlocked, AdRemoval,
    VIPPromotionPrize, VIPPointBoost, VIPRoom, Ambush, VIPOffers, PremiumPvEChapters, JQVS, Perk, PremiumRBEZoneAccess, PremiumGBZoneAccess,
    None)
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
