#include "store/shops/AdvancedShopPoolItemsData_r47.h"

#include "core/TFUtils.h"
#include "items/RewardEntry.h"

TABLE(AdvancedShopPoolItemsDataManager_r47, "db_AdvancedShopPoolItems.json", TableFormat::NewJson)
COLUMNS(AdvancedShopPoolItemsData_r47)
{
    COLUMN("ID", ID)
    COLUMN("RewardID", RewardID)
    COLUMN("Quantity", Quantity)
    COLUMN("Price", Price)
    COLUMN("Discount", Discount)
    COLUMN("Weight", Weight)
    if (!RewardID.empty()) Reward = New<RewardEntry>(RewardID, Quantity);
    BadgeType = Parse(record.Text("Badge"), AdvancedShopItemBadgeType::None, EnumText::OrDigits);
    Schedules = SidebarLinkData::Schedule::ReadValid(record.Find("Schedules"));
    UpdateSchedule();
}

void AdvancedShopPoolItemsData_r47::UpdateSchedule()
{
    const SidebarLinkData::Schedule* running = SidebarLinkData::Schedule::FindRunning(Schedules);
    if (!running) return;
    StartDate = running->start;
    EndDate = running->end;
}

bool AdvancedShopPoolItemsData_r47::IsActive()
{
    UpdateSchedule();
    const DateTime now = TFUtils::ServerTimeUtc();
    return (!StartDate || *StartDate <= now) && (!EndDate || now <= *EndDate);
}

// ---- On a shelf

AdvancedShopPoolItem_r47::AdvancedShopPoolItem_r47(
    std::string id, std::string poolID, int price, std::string shopID, bool isPurchased, bool isPremium)
    : ID(std::move(id)), ShopID(std::move(shopID)), PoolID(std::move(poolID)), Price(price), IsPurchased(isPurchased), IsPremium(isPremium)
{
}

Ptr<AdvancedShopPoolItem_r47> AdvancedShopPoolItem_r47::Parse(const Value& entry, bool isPremium, const std::string& shopID)
{
    const auto textOf = [&](const char* key) { return entry.Contains(key) ? entry[key].To<std::string>() : ""; };
    const std::string id = textOf("id");
    if (id.empty()) return nullptr;
    const bool isSoldOut = entry.Contains("item_quantity") && TFUtils::GetIntValue(textOf("item_quantity")) == 0;
    return New<AdvancedShopPoolItem_r47>(id, textOf("pool_id"), TFUtils::GetIntValue(textOf("item_price")), shopID, isSoldOut, isPremium);
}

Ptr<AdvancedShopPoolItemsData_r47> AdvancedShopPoolItem_r47::ItemData() const
{
    if (!m_row) m_row = AdvancedShopPoolItemsDataManager_r47::Instance().GetData(ID);
    return m_row;
}
