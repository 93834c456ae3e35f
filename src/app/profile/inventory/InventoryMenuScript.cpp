#include "app/profile/inventory/InventoryMenuScript.h"

#include "app/assets/ZQXTemplateManager.h"
#include "app/profile/inventory/InventoryMenuTileScript.h"
#include "app/profile/inventory/InventoryPosterData.h"
#include "engine/scene/Instantiate.h"
#include "engine/ui/LayoutGroup.h"
#include "ui/stack/UIManager.h"
#include "ui/tweens/UITweenController.h"

#include <ranges>

DESCRIBE(InventoryMenuScript)
{
    TEMPLATE("Prefabs/frontEnd_inventory_menu");
    FIELDS(MenuGrid, TileTemplate)
}

static constexpr double kTileDelay = 0.05; // seconds from the tween of one tile to that of the next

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
    co_await Seconds(kTileDelay);
    for (const Ref<InventoryMenuTileScript>& tile : tiles) {
        if (tile && tile->EnterTween) tile->EnterTween->Play();
        co_await Seconds(kTileDelay);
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
