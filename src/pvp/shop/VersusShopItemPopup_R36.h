#pragma once
#include "engine/core/Routine.h"
#include "ui/stack/UIScreen.h"

class RewardTileScript;
class Text;
class UITweenController;
class VersusShopBagItem_R36;

// An offer of the versus shop that holds a single thing. Here it is bought; a tap on the thing shows it closer.
class VersusShopItemPopup_R36 : public UIScreen {
    COMPONENT(VersusShopItemPopup_R36, UIScreen)
public:
    static constexpr char ITEM_DATA[] = "ShopItemDataKey";

    void Setup() override {}
    Routine PushRoutine(Ptr<ScreenInfo> info) override;
    void OnEnabled() override;

    void OnTapBuyItem();
    void OnClickVSC();

    // Parts of the template
    Ref<SceneObject> btnBuy, objNotEnough, coinDrop, tooltipParent;
    Ref<Text> txtTitle, txtDesc, txtDescHeader, shardProgress, txtPrice, txtVSCResource;
    Ref<RewardTileScript> rewardTile;

private:
    void RefreshResources(bool = true);
    void OnBuyVersusItemSuccess(const std::string& id, int purchased);
    Routine CloseLater();

    Ptr<VersusShopBagItem_R36> mShopItemData;
    bool m_isBuying = false;
};
