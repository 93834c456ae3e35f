#pragma once
#include "engine/scene/Component.h"

class AudioClip;
class Image;
class InventoryItem;
class Text;
class UITweenController;

// An item that was claimed for a level. A tap explains it.
class SBGLevelUpBonusItemEntry : public Component {
    COMPONENT(SBGLevelUpBonusItemEntry, Component)
public:
    void Populate(const std::string& itemID); // "item" or "item:amount"; goes when there is no such item
    void ShowItemInfo();
    void PlayShowItemSFX();

    Ref<Image> itemIcon;
    Ref<Text> itemValue, itemDesc, itemName;
    Ref<UITweenController> showTween;
    Ptr<AudioClip> showItemAudio;

    Ptr<InventoryItem> item;
    int amount = 0;
};
