#include "gacha/opening/GachaTray.h"

#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "items/CurrencyData.h"
#include "items/RewardEntry.h"

DESCRIBE(GachaTray) {}

// The server has credited all of it already.
void GachaTray::InitCurrencyCounters(const List<Ptr<RewardEntry>>& entries)
{
    currencyCounters.clear();
    for (const Ptr<RewardEntry>& entry : entries) {
        if (entry->GetItemType() != InventoryItemType::Skin || !entry->ConvertedToItem) continue;
        const RewardEntry& money = *entry->ConvertedToItem;
        if (money.GetItemType() != InventoryItemType::Currency) continue;
        const std::string& id = money.ItemRewarded->Currency->ID;
        if (!currencyCounters.Contains(id)) currencyCounters.Set(id, PlayerInfoScript::Resources().GetCurrencyAmount(id));
        currencyCounters[id] -= money.Amount;
    }
}
