#include "gacha/boxes/SBGQuantity.h"

#include "items/CurrencyData.h"
#include "items/InventoryItem.h"
#include "superstars/rows/PosterData.h"
#include "ui/text/Grouped.h"

bool SBGQuantity::IsConsumable(const InventoryItem& item)
{
    const size_t place = item.Currency ? item.Currency->ID.find("onsumable") : std::string::npos;
    return place != std::string::npos && place > 0;
}

SBGQuantity::SBGQuantity(const InventoryItem& item, int perPull) : text("x" + Grouped(perPull))
{
    switch (item.ItemType) {
    case InventoryItemType::Poster:
        text = item.GetRecruit() || !item.Poster ? "" : "     x" + Grouped(item.Poster->TrainingPoint());
        hasGround = false;
        break;
    case InventoryItemType::Token:
    case InventoryItemType::Currency:
        isBelow = !IsConsumable(item);
        hasGround = !isBelow;
        break;
    case InventoryItemType::Skin:
        text.clear();
        hasGround = false;
        break;
    default: break;
    }
}
