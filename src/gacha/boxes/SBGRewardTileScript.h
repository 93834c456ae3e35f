#pragma once
#include "engine/core/List.h"
#include "engine/scene/Component.h"

class AudioSource;
class Image;
class InventoryItem;
class Material;
class RewardEntry;
class SBGMainController;
class SBGStarRow;
class SBGTierRewardData;
class Slider;
class Sprite;
class UITweenController;
class ZQXText;

// A prize in a social box: how many are left, whether it can be drawn yet, and what it is.
// Lists use tiles again for other prizes, so what must last stands in the prize's SBGTierRewardData.
class SBGRewardTileScript : public Component {
    COMPONENT(SBGRewardTileScript, Component)
public:
    void Populate(int index, const Ptr<SBGTierRewardData>& state);
    void PopulateSBG();
    void EnablePluralRewardSprite(bool several);
    void HandleLoadTextureCallback();
    void OnClick();

    Ref<Image> image;
    List<Ref<Image>> rewardSpritePlural; // behind it when there are several
    List<Ref<Image>> shardSpritePlural;  // frames, instead of those, behind a shard
    Ref<Image> shardFrame;
    Ref<SceneObject> background;
    Ref<Slider> remainingBarFill;
    Ref<ZQXText> remainingBarText;
    Ref<Image> imgFillBar;
    List<Ptr<Sprite>> sprRemainingBar; // grey, much, some, little
    Ref<Image> statusIcon;
    Ptr<Sprite> lockSprite, boostSprite;
    Ref<Image> claimedSprite;
    Ref<SceneObject> unlockInfo;
    Ref<ZQXText> unlockInfoText;
    Ref<UITweenController> unlockEffect;
    Ref<SceneObject> objGlowActive, replenishingEffect;
    Ref<SBGStarRow> stars;
    Ref<SceneObject> bgMutilplier;
    Ref<ZQXText> mutilplierValue, mutilplierValueBottom;
    Ref<Image> iconItemType;
    Ref<SBGMainController> sbgMain;

private:
    void ShowQuantity();
    void OnUnlockEffectShown();
    bool TellWhyNot();

    int itemIndex = 0;
    Ptr<SBGTierRewardData> tierRewardData;
    Ptr<InventoryItem> item;
    Ptr<RewardEntry> rewardEntry;
    bool isHiddenItem = false;
};
