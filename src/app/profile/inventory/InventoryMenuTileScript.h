#pragma once
#include "app/profile/inventory/InventoryType.h"
#include "engine/core/Event.h"
#include "engine/core/List.h"
#include "engine/scene/Component.h"

class Image;
class InventoryPosterData;
class Sprite;
class Text;
class UITweenController;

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
    Ref<UITweenController> EnterTween;

private:
    List<Ptr<InventoryPosterData>> mInventoryPosterData;
};
