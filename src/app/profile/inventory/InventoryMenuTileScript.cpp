#include "app/profile/inventory/InventoryMenuTileScript.h"

#include "app/profile/inventory/InventoryMenuScript.h"
#include "app/profile/inventory/InventoryPosterData.h"
#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "engine/render/Sprite.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "items/CurrencyData.h"
#include "ui/text/Grouped.h"
#include "ui/tweens/UITweenController.h"

DESCRIBE(InventoryMenuTileScript)
{
    FIELDS(TileArt, Title, Amount, tileArtPoster, tileArtLoot, tileArtToken, tileArtBoost, tileArtConsumable, EnterTween)
    BUTTONS(OnClickItem)
}

static constexpr InventoryType kWithTitle[] = {
    InventoryType::Loot, InventoryType::Posters, InventoryType::Consumables, InventoryType::Tokens};

std::string InventoryMenuTileScript::inventoryTypeText() const
{
    return std::ranges::count(kWithTitle, inventoryType) ? GetInventoryTypeText(inventoryType) : std::string();
}

Ptr<Sprite> InventoryMenuTileScript::GetItemTypeArt(InventoryType type) const
{
    switch (type) {
    case InventoryType::Loot: return tileArtLoot;
    case InventoryType::Posters: return tileArtPoster;
    case InventoryType::Consumables: return tileArtConsumable;
    case InventoryType::Tokens: return tileArtToken;
    default: return nullptr;
    }
}

int64_t InventoryMenuTileScript::GetItemCount(InventoryType type) const
{
    if (type == InventoryType::Tokens) return PlayerInfoScript::Resources().GetAllTokenCount();
    if (type == InventoryType::Posters) return mInventoryPosterData.Count();
    if (type != InventoryType::Loot) return 0;
    int64_t sum = 0;
    for (const auto& [id, amount] : PlayerInfoScript::Resources().CurrencyInventory()) {
        const Ptr<CurrencyData> row = amount >= 1 ? CurrencyDataManager::Instance().GetData(id, true) : nullptr;
        if (!row || row->isHidden) continue;
        switch (row->CurrencyCategory) {
        case CurrencyCategoryEnum::GachaToken:
        case CurrencyCategoryEnum::HealthPack:
        case CurrencyCategoryEnum::BagToken:
        case CurrencyCategoryEnum::FightCardToken: sum += amount; break;
        default: break;
        }
    }
    return sum;
}

void InventoryMenuTileScript::Populate(InventoryType type)
{
    inventoryType = type;
    Title->SetText(inventoryTypeText());
    TileArt->SetSprite(GetItemTypeArt(type));
    if (type == InventoryType::Posters) mInventoryPosterData = InventoryPosterData::GetAvailablePosters();
    FocusRefresh();
}
void InventoryMenuTileScript::FocusRefresh() { Amount->SetText(Grouped(GetItemCount(inventoryType))); }
