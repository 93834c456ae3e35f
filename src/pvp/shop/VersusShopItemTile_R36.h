#pragma once
#include "engine/scene/Component.h"

class Image;
class RewardTileScript;
class Text;
class UITweenController;
class VersusShopBagItem_R36;

// One offer on the shelf of the versus shop.
class VersusShopItemTile_R36 : public Component {
    COMPONENT(VersusShopItemTile_R36, Component)
public:
    static bool CanShow(VersusShopBagItem_R36& offer); // its bag and what is in it are known

    void Populate(const Ptr<VersusShopBagItem_R36>& offer);
    void OnClickTile();
    void OnEnabled() override;

    // Parts of the template
    Ref<SceneObject> objHot, btnPurchased, btnBuy, promoterBg;
    Ref<Text> txtHot, txtName, txtPrice;
    Ref<Image> imgCurrency; // the bag
    Ref<RewardTileScript> rewardTile;
    Ref<UITweenController> btnShakingTween;

private:
    void OnBuyVersusBagSuccess(const std::string& id, int purchased);
    void RefreshUIOnPurchased();

    Ptr<VersusShopBagItem_R36> mShopItemData;
};
