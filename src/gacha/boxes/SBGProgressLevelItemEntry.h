#pragma once
#include "engine/core/List.h"
#include "engine/scene/Component.h"

class AudioClip;
class Image;
class InventoryItem;
class SBGBoostData;
class SBGStarRow;
class Text;
class UITweenController;

// A small tile of a social box: a prize with its stock, a boost, or a bonus with its amount. A tap explains it.
class SBGProgressLevelItemEntry : public Component {
    COMPONENT(SBGProgressLevelItemEntry, Component)
public:
    void Populate(const std::string& itemID, bool isClaimed, int itemIndex); // -1: nothing of the box, such as a boost
    void Populate(const std::string& itemID, int multiplier);                // a bonus; below 0 without an amount
    void PlayTween(int index);                                               // one of the live updates
    void PlayCardFlySFX();
    void OnClickShowInfo();

    Ptr<InventoryItem> item;
    Ptr<SBGBoostData> boost;   // when the id names one
    bool isHiddenItem = false; // until somebody has drawn it

    // ---- Template
    Ref<Image> itemIcon, boostIcon;
    Ref<SceneObject> itemObject, boostObject; // one of them is shown
    Ref<Text> boostValue, itemValue;
    Ref<SBGStarRow> stars;
    Ref<Image> iconItemType;
    Ref<Text> mutilplierValue, mutilplierValueBottom; // what one draw brings, beside how often it is there
    List<Ref<UITweenController>> listTweenLiveUpdateEntry;
    Ref<SceneObject> bgMutilplier, shardObject, claimedObject;
    Ptr<AudioClip> btnOnClickAudioSource, cardFlyAudio;

private:
    void ShowBoost(const std::string& boostID);
    void ShowItem(float scaleOfShards);
    void ShowMultiplier(int amount);
};
