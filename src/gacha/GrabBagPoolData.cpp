#include "gacha/GrabBagPoolData.h"

#include "engine/core/Value.h"
#include "items/RewardEntry.h"

TABLE(GrabBagPoolDataManager, "db_BagPools.json", TableFormat::OldJson)
COLUMNS(GrabBagPoolData)
{
    SetItemID(record.Text("ItemID"));
    COLUMN("SoftCurrencyLow", SoftCurrencyLow)
    COLUMN("SoftCurrencyHigh", SoftCurrencyHigh)
    COLUMN("TokenLow", TokenLow)
    COLUMN("TokenHigh", TokenHigh)
    COLUMN("TPPostersLow", TPPostersLow)
    COLUMN("TPPostersHigh", TPPostersHigh)
    COLUMN("SSPostersHigh", SSPostersHigh)
}

Ptr<InventoryItem> GrabBagPoolData::GenerateInventoryItem() const
{
    const std::string id = RewardEntry::GetRewardID(ItemID, ':');
    if (id.empty()) return nullptr;
    if (Ptr<InventoryItem> item = New<InventoryItem>(id); item->ItemType != InventoryItemType::Empty) return item;
    return InventoryItem::FindGenerator(id);
}

static int WeightIn(const Value& cell)
{
    try {
        return cell.To<int>();
    } catch (const std::exception&) {
        return 0; // a remark, or an empty cell
    }
}

void GrabBagPoolDataManager::ReadRecord(const Record& record)
{
    DataManager::ReadRecord(record);
    for (const auto& [pool, cell] : record.Map()->Map()) {
        if (pool == "ItemID") continue;
        if (const int weight = WeightIn(cell); weight >= 1) mPoolWeights.Make(pool).Add({GetDatabase().back(), weight});
    }
}

void GrabBagPoolDataManager::Clear()
{
    DataManager::Clear();
    mPoolWeights.clear();
}
