#include "superstars/roster/RosterRows.h"

#include "app/assets/ZQXResourceManager.h"
#include "core/OptionalFields.h"
#include "core/ZQXLocalization.h"
#include "engine/core/Text.h"
#include "engine/render/Sprite.h"
#include "engine/scene/Instantiate.h"
#include "engine/scene/Transform.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/LayoutElement.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/Text.h"
#include "factions/headquarters/FactionTiersData.h"
#include "items/tiles/SharedSpritesHolder.h"
#include "superstars/roster/RosterInventoryController.h"
#include "superstars/tiles/WrestlerTileScript.h"
#include "ui/popups/UIToolTipController.h"
#include "ui/stack/CacheTemplateManager.h"
#include "ui/stack/UIManager.h"
#include "ui/TemplateParts.h"
#include "ui/UIButtonScale.h"

DESCRIBE(RosterInventorySectionScript)
{
    TEMPLATE("Prefabs/frontEnd_roster_inventory_section");
    FIELDS(BasePreferredHeight, infoButton, infoButtonScale, infoHolder, titleText, WrestlerImage)
    OPTIONAL_FIELDS(BaseFontSize, amountText, SectionImage)
    BUTTONS(OnTapInfo)
}

DESCRIBE(RosterInventoryRowScript)
{
    TEMPLATE("Prefabs/frontEnd_roster_inventory_row");
    FIELDS(tileParents, wrestlerTilePrefab, categoryTilePrefab, tapToSelect)
}

DESCRIBE(RosterInventoryCategoryTileScript)
{
    TEMPLATE("Prefabs/frontEnd_roster_inventory_category_tile");
    FIELDS(icon)
    BUTTONS(OnTap)
}

static Ref<RosterInventoryController> OpenRoster()
{
    return UIManager::Instance() ? UIManager::Instance()->TryGetScreen<RosterInventoryController>() : nullptr;
}

// ---- Headings

void RosterInventorySectionScript::Populate(const Ptr<RosterInventorySection>& section)
{
    cell = section;
    if (!section) return;
    Desc = section->HeaderDescription;
    if (const Ref<LayoutElement> room = GetComponent<LayoutElement>()) room->SetPreferredHeight(BasePreferredHeight);

    const Ref<RosterInventoryController> roster = OpenRoster();
    std::string count = std::to_string(section->Count);
    const bool isSelection = section->Section == RosterSectionType::Selected;
    if (isSelection && roster && !isUnlimitSelection) count += "/" + std::to_string(roster->missionSlotAmout());
    Write(titleText, ReplaceAll(section->Title + " (" + count + ")", "&", "\n    & "));

    const bool isLink = section->Section == RosterSectionType::Link;
    Switch(WrestlerImage, isLink);
    if (const Ref<SharedSpritesHolder> sprites = isLink ? SharedSpritesHolder::Instance() : nullptr)
        sprites->LoadWrestlerPortrait_R33(section->LinkBaseSSID, WrestlerImage);
    ShowInfoButton(isLink || section->Section == RosterSectionType::Boost);
    if (isSelection && roster) roster->SetRemoveAllButton(&GetObject());
}

void RosterInventorySectionScript::ShowInfoButton(bool on)
{
    Switch(infoHolder, on);
    if (infoButton) infoButton->SetInteractable(on);
    if (infoButtonScale) infoButtonScale->SetComponentEnabled(on);
}

// What the section is about is explained at its tile.
void RosterInventorySectionScript::OnTapInfo()
{
    const Ref<RosterInventoryController> roster = OpenRoster();
    const Ref<SceneObject> list = roster ? roster->GetScrollerRoot() : nullptr;
    if (!cell || !list) return;
    for (const Ref<RosterInventoryCategoryTileScript>& tile : list->GetComponentsBelow<RosterInventoryCategoryTileScript>())
        if (tile->tooltipID == cell->tooltipID) tile->OnTap();
}

void RosterInventorySectionScript::OnDisabled()
{
    if (!cell || cell->Section != RosterSectionType::Selected) return;
    if (const Ref<RosterInventoryController> roster = OpenRoster()) roster->DisableRemoveAllButton();
}

// ---- Rows

static constexpr float kTileScale = 1.1f;

// From edge to edge, whatever the width.
void RosterInventoryRowScript::SpreadPlaces(const RosterInventoryRow& row) const
{
    const float edge = RosterInventoryRow::kTileWidth / 2 / row.width;
    const auto last = float(row.Tiles() - 1);
    for (size_t place = 0; place < tileParents.size(); ++place) {
        const float x = edge + (1 - 2 * edge) * float(place) / last;
        tileParents[place]->GetRectTransform().SetAnchors({x, 0.5f}, {x, 0.5f});
    }
}

void RosterInventoryRowScript::Populate(const Ptr<RosterInventoryRow>& row)
{
    Switch(tapToSelect, row && row->Wrestlers.empty()); // nobody is chosen yet
    if (!row) return;
    cell = row;
    SpreadPlaces(*row);
    WrestlerTiles.resize(tileParents.size());
    Switch(CategoryTile, false);
    for (size_t place = 0; place < tileParents.size(); ++place) {
        if (place == 0 && row->bHeaderIcon) {
            ShowCategory(*row);
            continue;
        }
        const bool isTaken = place < row->populate.size() && row->populate[place];
        const Ref<WrestlerTileScript> tile = isTaken ? TileAt(place) : nullptr;
        Switch(tileParents[place], bool(tile));
        if (!tile) continue;
        Switch(tile, true);
        tile->GetTransform().SetLocalScale({kTileScale, kTileScale, 1}); // others who used it before may have left another
        row->populate[place](tile, row->Wrestlers[place]);
    }
}

Ref<WrestlerTileScript> RosterInventoryRowScript::TileAt(size_t place)
{
    Ref<WrestlerTileScript>& tile = WrestlerTiles[place];
    if (tile || !wrestlerTilePrefab) return tile;
    const Ref<CacheTemplateManager>& cache = CacheTemplateManager::Instance;
    Ref<SceneObject> object = cache ? cache->SpawnPrefab(wrestlerTilePrefab->GetName()) : nullptr;
    if (object) {
        object->SetParent(tileParents[place]);
        object->GetTransform().SetLocalPosition({});
    } else {
        object = Instantiate(wrestlerTilePrefab, tileParents[place]);
    }
    tile = object->GetComponent<WrestlerTileScript>();
    return tile;
}

void RosterInventoryRowScript::ShowCategory(const RosterInventoryRow& row)
{
    Switch(tileParents[0], true);
    Switch(WrestlerTiles[0], false);
    if (!CategoryTile && categoryTilePrefab)
        CategoryTile = Instantiate(categoryTilePrefab, tileParents[0])->GetComponent<RosterInventoryCategoryTileScript>();
    if (!CategoryTile) return;
    Switch(CategoryTile, true);
    CategoryTile->Desc = ZQXLocalization::Get(row.HeaderDescription);
    CategoryTile->tooltipID = row.tooltipID;
    if (!CategoryTile->icon) return;
    if (const Ptr<Sprite> builtIn = ZQXResourceManager::LoadResource<Sprite>(row.strHeaderTexture)) CategoryTile->icon->SetSprite(builtIn);
    else ZQXResourceManager::LoadOnDemandLooseTextureToImage(row.strHeaderTexture, CategoryTile->icon);
}

void RosterInventoryRowScript::OnDestroyed()
{
    if (!CacheTemplateManager::Instance) return;
    for (const Ref<WrestlerTileScript>& tile : WrestlerTiles)
        if (tile) CacheTemplateManager::Instance->DespawnPrefab(&tile->GetObject());
}

void RosterInventoryCategoryTileScript::OnTap()
{
    UIToolTipController::Instance()->Show(&GetObject(), {.tailDirection = UIToolTipController::TailDirection::Auto}, Desc);
}
