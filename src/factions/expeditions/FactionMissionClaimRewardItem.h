#pragma once
#include "engine/scene/Component.h"

class FactionMerchItemData;
class Image;
class Text;

// Merchandise that an outing has brought, or may bring. A tap shows what is in a bag.
class FactionMissionClaimRewardItem : public Component {
    COMPONENT(FactionMissionClaimRewardItem, Component)
public:
    virtual void Populate(const Ptr<FactionMerchItemData>& row);
    void ShowGrabBagInfo();

    Ptr<FactionMerchItemData> merchItemData;
    std::string itemNameUnlocalize;

private:
    Ref<Image> tileImage;
    Ref<Text> itemName, itemQuantity;
};

// The same before it is won, with what it will cost in the faction's store, and how long it stays there.
class FactionBonusobjectivePossibleRewardTileScript : public FactionMissionClaimRewardItem {
    COMPONENT(FactionBonusobjectivePossibleRewardTileScript, FactionMissionClaimRewardItem)
public:
    void Populate(const Ptr<FactionMerchItemData>& row) override;

private:
    Ref<Text> priceText, timeText, itemTagsText;
    Ref<SceneObject> tagMark;
};
