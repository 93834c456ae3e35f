#pragma once
#include "ui/stack/UIScreen.h"

class InventoryMenuTileScript;
class VerticalLayoutGroup;

// The inventory as a menu: a tile for each kind of items, which opens the grid of that kind.
class InventoryMenuScript : public UIScreen {
    COMPONENT(InventoryMenuScript, UIScreen)
public:
    void Setup() override;
    Routine PushRoutine(Ptr<ScreenInfo> info) override;
    void OnFocus() override;
    void OnClickItem(Ref<InventoryMenuTileScript> tile);

    Ref<VerticalLayoutGroup> MenuGrid;
    Ref<InventoryMenuTileScript> TileTemplate;

private:
    void RefreshTiles();
    Routine TweenIn();

    bool isClicked = false; // until this is on top again
    List<Ref<InventoryMenuTileScript>> mInvMenuTiles;
};
