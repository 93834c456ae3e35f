#pragma once
#include "gacha/loot/GachaRewardTileData.h"

class BeltItemDisplayController_R39;
class ClassTierInfoController;
class Image;
class RectTransform;
class RuneTileScript_R39;
class SkinTileScript;
class Sprite;
class Text;
class Transform;
class UICSSBonusIconLootStoreController_R44;
class ZQXText;
enum class WrestlerTier : int;

// One reward that an event may bring, alone or in a row.
class GachaRewardTileScript : public Component {
    COMPONENT(GachaRewardTileScript, Component)
public:
    using ClickCallback = Callback<Ref<GachaRewardTileScript>>;

    void Populate(const Ptr<GachaRewardTileData>& row); // with its range
    void Populate(const Ptr<InventoryItem>& reward, int amount, const Ptr<GachaRewardTileData>& row, int place);
    void OnClick();
    std::string GetShardAmountString() const;

    Ptr<Sprite> GenerateStar(WrestlerTier tier) const;
    static std::string IntToTierAndRarityString(int value); // "3-star Gold"

    const Ptr<GachaRewardTileData>& Data() const { return data; }
    const Ptr<InventoryItem>& Item() const { return item; }
    GachaRewardType Type() const { return type; }

    ClickCallback OnClickCallback;

    // ---- Parts of the template
    Ref<Image> image, background, imgSticker, newRarityStar;
    Ref<ZQXText> range, txtTagName, shardAmount;
    Ref<Text> txtNewRarityStar;
    List<Ref<Image>> lstSingleStars, lstFromStars, lstToStars;
    Ref<SceneObject> SingleStarListObj, MultiStarListObj, shardFrame, shardBanner, baseContainer, r39Container;
    Ptr<Sprite> bronzeSprite, silverSprite, goldSprite, chasePrizeCardBg;
    List<Ptr<Sprite>> lstTagSprites;
    Ref<RuneTileScript_R39> runeTilePrefab;
    Ref<BeltItemDisplayController_R39> beltTilePrefab;
    Ref<SceneObject> classTierTemplate;
    Ref<Transform> classTierParent;
    Ref<SkinTileScript> skinTileScript;
    Ref<UICSSBonusIconLootStoreController_R44> mCSSRBEController;

private:
    void Fill(int least, int most);
    void ShowSuperstar(int least, int most);
    void ShowStars(const List<Ref<Image>>& stars, int tierAndRarity) const;
    void ShowClassTier();
    void ShowShards(int least, int most);
    std::string DescribeAmount(std::string_view rangeKey, int least, int most) const;
    void UpdateSticker();
    void PopulateRuneBeltGen();

    Ref<RuneTileScript_R39> _runeTile;
    Ref<BeltItemDisplayController_R39> _beltTile;
    Ref<ClassTierInfoController> classTierInfo; // made for the first superstar
    Ptr<GachaRewardTileData> data;
    Ptr<InventoryItem> item;
    GachaRewardType type = GachaRewardType::Wrestler;
    bool isShowReward = false; // a tap explains the item at once
    int index = 0;
};
