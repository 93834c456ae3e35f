#pragma once
#include "app/profile/LKResourceData.h"
#include "ui/lists/ScrollerController.h"
#include "ui/stack/UIScreen.h"

class Image;
class Text;

// A token in a row of such, and how many of it there are.
class ConvertTokenToCoinItemView_r57 : public Component {
    COMPONENT(ConvertTokenToCoinItemView_r57, Component)
public:
    void SetData(const CurrencyData& currency, int64_t amount);

    Ref<Image> Icon;
    Ref<Text> amountText;
};

class ConvertTokenToCoinRowView_r57 : public Component {
    COMPONENT(ConvertTokenToCoinRowView_r57, Component)
public:
    void SetData(const List<LKResourceData::MomentTokenConvertInfo>& entries);

    List<Ref<ConvertTokenToCoinItemView_r57>> rewardTileScripts;
};

// Offers to change the tokens of posters that hang already into moment coins.
class ConvertTokenToCoinPopupUIController_r57 : public UIScreen {
    COMPONENT(ConvertTokenToCoinPopupUIController_r57, UIScreen)
public:
    using Info = LKResourceData::MomentTokenConvertInfo;
    static constexpr const char* LIST_MOMENT_TOKEN_CONVERT_KEY = "key_ListMomentToken"; // List<Info>
    static constexpr int max_item_in_row = 4;

    void Setup() override;
    Routine PushRoutine(Ptr<ScreenInfo> info) override;
    void OnClickOK();

    // Parts of the template
    Ref<Text> title, content, buttonText, totalText;
    Ref<SceneObject> idleAnchor;
    Ref<ScrollerController> scroller;

private:
    void OnConverted(bool success, const Value&);

    List<Info> listMomentTokenConverts;
    bool m_isSent = false;
};

// Coins fly to the counter of the page below.
class ConvertTokenToCoinRewardPopupController_r57 : public UIScreen {
    COMPONENT(ConvertTokenToCoinRewardPopupController_r57, UIScreen)
public:
    static inline Vector2 coinIconPosition; // in the world; set before it opens

    void Setup() override { StartRoutine(ShowRewardsAnimation()); }
    Routine ShowRewardsAnimation();
    void MoveCoinsToCoinIcon();

    // Parts of the template
    Ref<UITweenController> openInventoryTween, closeInventoryTween;
    Ref<SceneObject> inventoryAnchor, explodeAnchor, coinsParent, coinIcon;
};
