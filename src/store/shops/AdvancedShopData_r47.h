#pragma once
#include "data/DataManager.h"
#include "engine/core/DateTime.h"

ENUM(AdvancedShopType, Standard = 0, Premium, FactionShop, FactionBossShop) // the first two sell for the currency of an event
ENUM(AdvancedShopItemPoolType, Standard = 0, Featured)
ENUM(AdvancedShopRequirementType, VIPTier = 0, SSOwnedByRarity, FactionTier, PlayerLeague, None)

// Shops whose requests and replies belong together.
enum class AdvancedShopFamily { Battle, Faction, FactionBoss };
AdvancedShopFamily FamilyOf(AdvancedShopType type);

// A shop whose shelf changes. What lies on it, and for how much, the server says with each reply.
class AdvancedShopData_r47 {
public:
    void Populate(const Record& record);
    std::string Name() const;
    bool HasEnd() const { return EndTime.IsSet(); }

    std::string ID, CurrencyID;
    AdvancedShopType Type = AdvancedShopType::Standard;
    bool RefreshEnabled = false;
    DateTime StartTime, EndTime; // unset: always there

    // The server's own rules, which the game only hands on.
    int AutomaticRefreshInterval = 0, AutomaticRefreshCount = 0, ManualRefreshCost = 0, ManualRefreshCap = 0, Priority = 0;
    float ManualRefreshEscalRate = 0;
    List<std::string> ItemPoolIDs;

private:
    std::string m_name;
};
class AdvancedShopDataManager_r47 : public DataManager<AdvancedShopData_r47> {
    TABLE_MANAGER(AdvancedShopDataManager_r47)
};

// From where the server fills a shelf.
class AdvancedShopItemPoolsData_r47 {
public:
    void Populate(const Record& record);
    bool IsRequirementMet() const { return true; } // the server offers only what the player may buy

    std::string ID, RequirementTargetValue;
    AdvancedShopItemPoolType Type = AdvancedShopItemPoolType::Standard;
    List<std::string> PoolItemIDs;
    AdvancedShopRequirementType RequirementType = AdvancedShopRequirementType::None;
};
class AdvancedShopItemPoolsDataManager_r47 : public DataManager<AdvancedShopItemPoolsData_r47> {
    TABLE_MANAGER(AdvancedShopItemPoolsDataManager_r47)
};
