#include "store/shops/AdvancedShopData_r47.h"

#include "core/ZQXLocalization.h"
#include "data/Cells.h"

AdvancedShopFamily FamilyOf(AdvancedShopType type)
{
    switch (type) {
    case AdvancedShopType::FactionShop: return AdvancedShopFamily::Faction;
    case AdvancedShopType::FactionBossShop: return AdvancedShopFamily::FactionBoss;
    default: return AdvancedShopFamily::Battle;
    }
}

TABLE(AdvancedShopDataManager_r47, "db_AdvancedShops.json", TableFormat::NewJson)
COLUMNS(AdvancedShopData_r47)
{
    COLUMN("ID", ID)
    COLUMN("Name", m_name)
    COLUMN("CurrencyID", CurrencyID)
    COLUMN("AutomaticRefreshInterval", AutomaticRefreshInterval)
    COLUMN("RefreshEnabled", RefreshEnabled)
    COLUMN("AutomaticRefreshCount", AutomaticRefreshCount)
    COLUMN("ManualRefreshCost", ManualRefreshCost)
    COLUMN("ManualRefreshEscalRate", ManualRefreshEscalRate)
    COLUMN("ManualRefreshCap", ManualRefreshCap)
    COLUMN("ItemPoolIDs", ItemPoolIDs)
    COLUMN("Priority", Priority)
    Type = Parse(record.Text("Type"), AdvancedShopType::Standard, EnumText::OrDigits);
    StartTime = ReadUtcDate(record.Text("StartTime")).value_or(DateTime());
    EndTime = ReadUtcDate(record.Text("EndTime")).value_or(DateTime());
}

std::string AdvancedShopData_r47::Name() const { return ZQXLocalization::Get(m_name); }

TABLE(AdvancedShopItemPoolsDataManager_r47, "db_AdvancedShopItemPools.json", TableFormat::NewJson)
COLUMNS(AdvancedShopItemPoolsData_r47)
{
    COLUMN("ID", ID)
    COLUMN("PoolItemIDs", PoolItemIDs)
    COLUMN("RequirementTargetValue", RequirementTargetValue)
    Type = Parse(record.Text("Type"), AdvancedShopItemPoolType::Standard, EnumText::OrDigits);
    RequirementType = Parse(record.Text("RequirementType"), AdvancedShopRequirementType::None, EnumText::OrDigits);
}
