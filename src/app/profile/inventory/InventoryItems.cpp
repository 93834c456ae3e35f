// InventoryController: the items of the grid.
#include "app/profile/inventory/InventoryController.h"

#include "app/profile/inventory/InventoryModalsScript.h"
#include "app/profile/inventory/InventoryOpenController.h"
#include "app/profile/inventory/InventoryTileScript.h"
#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "engine/core/Text.h"
#include "items/CurrencyData.h"
#include "superstars/rows/TokenData.h"

static LKResourceData& Owned() { return PlayerInfoScript::Resources(); }

template <class T>
static int Order(const T& a, const T& b)
{
    if (a == b) return 0;
    return a < b ? -1 : 1;
}

int InventoryController::Compare(const Item& a, const Item& b, const SortKeys& keys, bool ascending)
{
    for (size_t i = 0; i < keys.size(); ++i)
        if (const int order = a.Compare(keys[i], b)) return i == 0 && ascending ? order : -order;
    return 0;
}

// ---- Currencies

int InventoryController::ScrollerDataLoot::Compare(SortType key, const Item& item) const
{
    const CurrencyData &mine = *inventoryData, &other = *static_cast<const ScrollerDataLoot&>(item).inventoryData;
    if (key == SortType::Alphabetical) return CompareLinguistic(mine.CurrencyName(), other.CurrencyName());
    if (key == SortType::ID) return mine.ID.compare(other.ID);
    if (key != SortType::Amount) return 0;
    const auto& amounts = Owned().CurrencyInventory();
    const int64_t *here = amounts.Find(mine.ID), *there = amounts.Find(other.ID);
    if (here && there) return Order(*here, *there);
    return Order(there != nullptr, here != nullptr); // what the player has never owned comes last
}

std::string InventoryController::ScrollerDataLoot::ID() const { return inventoryData->ID; }

void InventoryController::ScrollerDataLoot::Fill(InventoryTileScript& tile)
{
    tile.Populate(inventoryData, Owned().GetCurrencyAmount(inventoryData->ID), Bind(this, &ScrollerDataLoot::OnClick));
}

void InventoryController::ScrollerDataLoot::OnClick(Ref<InventoryTileScript>)
{
    if (!mGrabBag) {
        InventoryModalsScript::ShowLoot(inventoryData, Owned().GetCurrencyAmount(inventoryData->ID));
        return;
    }
    if (const Ref<InventoryController> inventory = FindOpen()) inventory->refreshOnFocus = true;
    InventoryOpenController::GrabBag(mGrabBag, /*league=*/0, /*isFreeBag=*/false);
}

// ---- Posters

int InventoryController::ScrollerDataPoster::Compare(SortType key, const Item& item) const
{
    const InventoryPosterData &mine = *inventoryData, &other = *static_cast<const ScrollerDataPoster&>(item).inventoryData;
    switch (key) {
    case SortType::Alphabetical: return CompareLinguistic(mine.name(), other.name());
    case SortType::Color: return Order(int(mine.abilityColor()), int(other.abilityColor()));
    case SortType::Rarity: return Order(mine.rarity(), other.rarity());
    case SortType::TP: return Order(mine.tp, other.tp);
    case SortType::ID: return mine.id().compare(other.id());
    default: return 0;
    }
}
std::string InventoryController::ScrollerDataPoster::ID() const { return inventoryData->id(); }
void InventoryController::ScrollerDataPoster::Fill(InventoryTileScript& tile)
{
    tile.Populate(inventoryData, Bind(this, &ScrollerDataPoster::OnClick));
}
void InventoryController::ScrollerDataPoster::OnClick(Ref<InventoryTileScript>) { InventoryModalsScript::ShowPoster(inventoryData); }

// ---- Tokens

int InventoryController::ScrollerDataToken::Compare(SortType key, const Item& item) const
{
    const Ptr<TokenData>& otherToken = static_cast<const ScrollerDataToken&>(item).inventoryData;
    const TokenData &mine = *inventoryData, &other = *otherToken;
    switch (key) {
    case SortType::Alphabetical: return CompareLinguistic(mine.Name, other.Name);
    case SortType::Amount: return Order(Owned().GetTokenCount(inventoryData), Owned().GetTokenCount(otherToken));
    case SortType::Color: return mine.TokenColor.compare(other.TokenColor);
    case SortType::Rarity: return Order(mine.Rarity, other.Rarity);
    case SortType::ID: return mine.ID.compare(other.ID);
    default: return 0;
    }
}
std::string InventoryController::ScrollerDataToken::ID() const { return inventoryData->ID; }
void InventoryController::ScrollerDataToken::Fill(InventoryTileScript& tile)
{
    tile.Populate(inventoryData, Owned().GetTokenCount(inventoryData), Bind(this, &ScrollerDataToken::OnClick));
}
void InventoryController::ScrollerDataToken::OnClick(Ref<InventoryTileScript>)
{
    InventoryModalsScript::ShowToken(inventoryData, Owned().GetTokenCount(inventoryData));
}
