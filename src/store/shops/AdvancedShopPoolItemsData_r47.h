#pragma once
#include "store/offers/SidebarLinkData.h"

class RewardEntry;

ENUM(AdvancedShopItemBadgeType, BestValue = 0, Discount, None)

// Something that shops may offer: what it brings, and how its tile praises it.
class AdvancedShopPoolItemsData_r47 {
public:
    void Populate(const Record& record);
    void UpdateSchedule(); // to the schedule that runs now; without one the dates stay
    bool IsActive();

    std::string ID, RewardID;
    Ptr<RewardEntry> Reward; // none: it is never shown
    int Quantity = 0, Price = 0, Weight = 0;
    float Discount = 0; // per cent
    AdvancedShopItemBadgeType BadgeType = AdvancedShopItemBadgeType::None;
    List<SidebarLinkData::Schedule> Schedules;
    std::optional<DateTime> StartDate, EndDate;
};
class AdvancedShopPoolItemsDataManager_r47 : public DataManager<AdvancedShopPoolItemsData_r47> {
    TABLE_MANAGER(AdvancedShopPoolItemsDataManager_r47)
};

// One item on the shelf of the open shop.
class AdvancedShopPoolItem_r47 {
public:
    AdvancedShopPoolItem_r47(std::string id, std::string poolID, int price, std::string shopID, bool isPurchased, bool isPremium);
    // {"id", "pool_id", "item_price", "item_quantity": how many are left}; none without an id.
    static Ptr<AdvancedShopPoolItem_r47> Parse(const Value& entry, bool isPremium, const std::string& shopID);

    Ptr<AdvancedShopPoolItemsData_r47> ItemData() const; // none when the table does not know it
    bool Is(const std::string& item, const std::string& pool) const { return ID == item && PoolID == pool; }

    std::string ID, ShopID, PoolID;
    int Price = 0;
    bool IsPurchased = false, IsPremium = false;

private:
    mutable Ptr<AdvancedShopPoolItemsData_r47> m_row;
};
