#pragma once
#include "engine/core/Callback.h"
#include "engine/core/Math.h"
#include "engine/core/Routine.h"
#include "engine/scene/Component.h"
#include "gacha/GrabBagInfo.h"

class BeltItemDisplayController_R39;
class Image;
class PosterData;
class RewardEntry;
class RuneTileScript_R39;
class Sprite;
class UICSSBonusIconStore_R44;
class ZQXText;

// One kind of reward that a bag may hold, with how much of it. A tap explains it.
class GrabBagModalTileScript : public Component {
    COMPONENT(GrabBagModalTileScript, Component)
public:
    using PoolGroup = GrabBagInfo::PoolGroup;
    struct Look {
        Ptr<Sprite> sprite;
        std::string texturePath;   // goes before the sprite
        std::string title, detail; // of the explanation
        std::string text;          // in place of the amounts
        Ptr<PosterData> poster;    // the superstar for whom the tile stands, among all in the group
        bool isSmall = false;
        bool resizes = false; // to the shape of the picture
    };

    void Populate(const PoolGroup& group, const Look& look);
    void PopulateODL(const PoolGroup& group, Look look); // what the look leaves empty comes from the mystery table
    void Populate(const Ptr<RewardEntry>& reward, const List<PoolGroup>& groups);
    void PopulateRuneBeltGen(const Ptr<InventoryItem>& item); // nothing for other items
    // "3 to 5 Coins"
    static std::string DescribeAmounts(const PoolGroup& group, const Ptr<PosterData>& poster, const std::string& title);

    void SetClickable(bool clickable);
    void ToggleImage(bool useSmallImage);
    const Ref<Image>& ActiveImage() const { return m_isSmall ? ItemImageSmall : ItemImage; }
    void OnClickTile();

    void OnCreated() override;
    void OnEnabled() override;

    Callback<> onClick; // before the explanation

private:
    void ShowText(const std::string& text);
    void ShowContestBonus(const Ptr<InventoryItem>& item);
    Routine AutoResize();

    Ref<Image> ItemImage, ItemImageSmall;
    Ref<ZQXText> DescriptionText;
    Ref<SceneObject> shardFrame, baseContainer, r39Container;
    Ref<RuneTileScript_R39> runeTilePrefab, _runeTile;
    Ref<BeltItemDisplayController_R39> beltTilePrefab, _beltTile;
    Ref<UICSSBonusIconStore_R44> cssBonusIcon;

    std::string mItemInfoTitle, mItemInfoDetail, mOnDemandLoosePath;
    Ptr<InventoryItem> mInventoryItem; // a belt or rune
    Vector2 mItemImageOrigSize, mItemImageSmallOrigSize;
    bool m_isSmall = false;
    bool mActivateAutoResize = false; // once it is switched on
};
