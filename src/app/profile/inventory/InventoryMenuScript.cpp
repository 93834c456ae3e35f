#include "app/profile/inventory/InventoryMenuScript.h"

#include "app/assets/ZQXTemplateManager.h"
#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "engine/render/Sprite.h"
#include "engine/scene/Instantiate.h"
#include "engine/ui/Image.h"
#include "engine/ui/LayoutGroup.h"
#include "engine/ui/Text.h"
#include "items/CurrencyData.h"
#include "ui/UIManager.h"
#include "ui/UITweenController.h"

#include <ranges>

DESCRIBE(InventoryMenuTileScript)
{
    FIELDS(TileArt, Title, Amount, tileArtPoster, tileArtLoot, tileArtToken, tileArtBoost, tileArtConsumable, EnterTween, ExitTween)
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
void InventoryMenuTileScript::FocusRefresh() { Amount->SetText(std::to_string(GetItemCount(inventoryType))); }

DESCRIBE(InventoryMenuScript)
{
    TEMPLATE("Prefabs/frontEnd_inventory_menu");
    FIELDS(MenuGrid, TileTemplate)
}

void InventoryMenuScript::Setup() { ZQXTemplateManager::FixPrefab(&TileTemplate->GetObject()); }

Routine InventoryMenuScript::PushRoutine(Ptr<ScreenInfo> info)
{
    if (mInvMenuTiles.empty()) {
        for (InventoryType type : All<InventoryType>()) {
            if (type == InventoryType::Consumables && !UIManager::Consumable_r11_Active) continue;
            const Ref<InventoryMenuTileScript> tile = Instantiate(TileTemplate, &MenuGrid->GetObject());
            tile->Populate(type);
            tile->onClick += Bind(this, &InventoryMenuScript::OnClickItem);
            mInvMenuTiles.Add(tile);
        }
    } else {
        RefreshTiles();
    }
    StartRoutine(TweenIn());
    co_await UIScreen::PushRoutine(info);
}

void InventoryMenuScript::RefreshTiles()
{
    for (const Ref<InventoryMenuTileScript>& tile : mInvMenuTiles)
        if (tile) tile->FocusRefresh();
}

void InventoryMenuScript::OnFocus()
{
    UIScreen::OnFocus();
    isClicked = false;
    RefreshTiles();
    StartRoutine(TweenIn());
}

Routine InventoryMenuScript::TweenIn()
{
    const List<Ref<InventoryMenuTileScript>> tiles = mInvMenuTiles;
    for (const Ref<InventoryMenuTileScript>& tile : tiles)
        if (tile && tile->EnterTween) tile->EnterTween->ResetToBeginning();
    co_await Seconds(0.05);
    for (const Ref<InventoryMenuTileScript>& tile : tiles) {
        if (tile && tile->EnterTween) tile->EnterTween->Play();
        co_await Seconds(0.05);
    }
}

Routine InventoryMenuScript::TweenOut()
{
    const List<Ref<InventoryMenuTileScript>> tiles = mInvMenuTiles;
    for (const Ref<InventoryMenuTileScript>& tile : std::views::reverse(tiles)) {
        if (tile && tile->ExitTween) tile->ExitTween->Play();
        co_await Seconds(0.05);
    }
}

void InventoryMenuScript::OnClickItem(Ref<InventoryMenuTileScript> tile)
{
    if (isClicked) return;
    isClicked = true;
    const Ptr<ScreenInfo> info =
        New<ScreenInfo>(ScreenInfo{{"inventoryType", tile->inventoryType}, {"inventoryTitle", tile->inventoryTypeText()}});
    if (tile->inventoryType == InventoryType::Posters) info->Add("inventoryData", InventoryPosterData::GetAvailablePosters());
    UIManager::Instance()->QueuePush("frontEnd_inventory_grid", info);
}
