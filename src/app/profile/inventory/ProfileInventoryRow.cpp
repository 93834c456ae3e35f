#include "app/profile/inventory/ProfileInventoryRow.h"

#include "app/profile/inventory/InventoryTileScript.h"
#include "core/OptionalFields.h"
#include "engine/scene/Instantiate.h"
#include "engine/scene/Transform.h"
#include "engine/ui/Text.h"
#include "ui/stack/CacheTemplateManager.h"

DESCRIBE(ProfileInventoryRowScript)
{
    TEMPLATE("Prefabs/frontEnd_profile_inventory_row_r50");
    FIELDS(tileParents, tilePrefab)
}
DESCRIBE(ProfileInventorySectionScript)
{
    TEMPLATE("Prefabs/frontEnd_profile_inventory_section_r50");
    FIELDS(titleText)
    OPTIONAL_FIELDS(BaseFontSize, BasePreferredHeight)
}

ProfileInventoryRow::ProfileInventoryRow()
{
    DataPopulateCallback = [](Ref<ScrollerTileCellView>, Ptr<ScrollerDataBase> row, Ref<SceneObject> cell) {
        cell->GetComponent<ProfileInventoryRowScript>()->Populate(As<ProfileInventoryRow>(row));
    };
}
ProfileInventorySection::ProfileInventorySection(std::string title) : Title(std::move(title))
{
    DataPopulateCallback = [](Ref<ScrollerTileCellView>, Ptr<ScrollerDataBase> row, Ref<SceneObject> cell) {
        cell->GetComponent<ProfileInventorySectionScript>()->Populate(As<ProfileInventorySection>(row));
    };
}

void ProfileInventoryRowScript::Populate(const Ptr<ProfileInventoryRow>& row)
{
    if (!row) return;
    cell = row;
    inventoryTiles.resize(tileParents.size());
    for (size_t i = 0; i < tileParents.size(); ++i) {
        const bool isFilled = i < row->items.size();
        if (isFilled && !inventoryTiles[i]) inventoryTiles[i] = MakeTile(tileParents[i]);
        tileParents[i]->SetActive(isFilled);
        if (!isFilled) continue;
        tileParents[i]->SetName(row->items[i]->ID()); // so that it can be found and pressed by name
        row->items[i]->Fill(*inventoryTiles[i]);
    }
}

Ref<InventoryTileScript> ProfileInventoryRowScript::MakeTile(const Ref<SceneObject>& column)
{
    Ref<SceneObject> tile = CacheTemplateManager::Instance ? CacheTemplateManager::Instance->SpawnPrefab(tilePrefab->GetName()) : nullptr;
    if (!tile) return Instantiate(tilePrefab, column)->GetComponent<InventoryTileScript>();
    tile->SetParent(column, Keep::Local);
    tile->GetTransform().SetLocalPosition({});
    return tile->GetComponent<InventoryTileScript>();
}

void ProfileInventoryRowScript::OnDestroyed()
{
    if (CacheTemplateManager::Instance)
        for (const Ref<InventoryTileScript>& tile : inventoryTiles)
            if (tile) CacheTemplateManager::Instance->DespawnPrefab(&tile->GetObject());
    ScrollerTileCellView::OnDestroyed();
}

void ProfileInventorySectionScript::Populate(const Ptr<ProfileInventorySection>& section)
{
    cell = section;
    titleText->SetText(section->Title);
}
