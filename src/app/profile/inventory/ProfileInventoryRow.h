#pragma once
#include "app/profile/inventory/InventoryController.h"
#include "ui/lists/MultiViewScrollerController.h"

class InventoryTileScript;
class Text;

// The two kinds of rows of the inventory's list: some items side by side, and a heading. Rows know how to fill their cells.

class ProfileInventoryRow : public MultiViewScrollerData {
public:
    ProfileInventoryRow();
    bool IsFull() const { return items.Count() == InventoryController::ITEM_COUNT_IN_ROW; }
    std::string GetPrefabName() const override { return "frontEnd_profile_inventory_row_r50"; }

    List<Ptr<InventoryController::Item>> items; // one for each column, from the left
};

class ProfileInventoryRowScript : public ScrollerTileCellView {
    COMPONENT(ProfileInventoryRowScript, ScrollerTileCellView)
public:
    void Populate(const Ptr<ProfileInventoryRow>& row);
    void OnDestroyed() override; // the tiles are kept for other rows

    List<Ref<SceneObject>> tileParents; // the columns
    Ref<SceneObject> tilePrefab;
    Ptr<ProfileInventoryRow> cell;

private:
    Ref<InventoryTileScript> MakeTile(const Ref<SceneObject>& column);
    List<Ref<InventoryTileScript>> inventoryTiles;
};

class ProfileInventorySection : public MultiViewScrollerData {
public:
    explicit ProfileInventorySection(std::string title);
    std::string GetPrefabName() const override { return "frontEnd_profile_inventory_section_r50"; }

    std::string Title;
};

class ProfileInventorySectionScript : public ScrollerTileCellView {
    COMPONENT(ProfileInventorySectionScript, ScrollerTileCellView)
public:
    void Populate(const Ptr<ProfileInventorySection>& section);

    float BaseFontSize = 22, BasePreferredHeight = 36;
    Ref<Text> titleText;
    Ptr<ProfileInventorySection> cell;
};
