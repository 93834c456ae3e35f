#pragma once
#include "app/profile/inventory/InventoryPosterData.h"
#include "app/profile/inventory/InventoryType.h"
#include "engine/core/Event.h"
#include "ui/UIScreen.h"

class Image;
class Sprite;
class Text;
class UITweenController;
class VerticalLayoutGroup;

// A kind of items, with how many there are.
class InventoryMenuTileScript : public Component {
    COMPONENT(InventoryMenuTileScript, Component)
public:
    void Populate(InventoryType type);
    void FocusRefresh(); // counts again
    int64_t GetItemCount(InventoryType type) const;
    Ptr<Sprite> GetItemTypeArt(InventoryType type) const;
    std::string inventoryTypeText() const;
    void OnClickItem() { onClick(this); }

    InventoryType inventoryType = InventoryType::Loot;
    Event<Ref<InventoryMenuTileScript>> onClick;

    Ref<Image> TileArt;
    Ref<Text> Title, Amount;
    Ptr<Sprite> tileArtPoster, tileArtLoot, tileArtToken, tileArtBoost, tileArtConsumable;
    Ref<UITweenController> EnterTween, ExitTween;

private:
    List<Ptr<InventoryPosterData>> mInventoryPosterData;
};

// A tile for each kind of items.
class InventoryMenuScript : public UIScreen {
    COMPONENT(InventoryMenuScript, UIScreen)
public:
    void Setup() override;
    Routine PushRoutine(Ptr<ScreenInfo> info) override;
    void OnFocus() override;
    void OnClickItem(Ref<InventoryMenuTileScript> tile);
    Routine TweenOut(); // the last tile first

    Ref<VerticalLayoutGroup> MenuGrid;
    Ref<InventoryMenuTileScript> TileTemplate;

private:
    void RefreshTiles();
    Routine TweenIn();

    bool isClicked = false; // until this is on top again
    List<Ref<InventoryMenuTileScript>> mInvMenuTiles;
};
