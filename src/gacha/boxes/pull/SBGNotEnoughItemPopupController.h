#pragma once
#include "ui/stack/UIScreen.h"

class Image;
class Slider;
class Text;

// A draw wanted more than the social box still has. The player may take the rest. Parameters: "rewardLeft", "rewardTotal", "newCost",
// "currencyIcon", and "isShared" for boxes from which others draw, too.
class SBGNotEnoughItemPopupController : public UIScreen {
    COMPONENT(SBGNotEnoughItemPopupController, UIScreen)
public:
    static constexpr const char* prefab_name = "frontEnd_sbg_notenoughitem_popup";

    void Setup() override {}
    Routine PushRoutine(Ptr<ScreenInfo> info) override;
    void OnClickBuy();
    void OnClickOk() { CloseScreen(); }
    void OnClickClose() { CloseScreen(); }

    Ref<SceneObject> okButton, buyButton, someLeftContainer, noneLeftContainer;
    Ref<Text> rewardLeftText, descriptionPriceText, buttonPriceText, someLeftWords, noneLeftWords;
    Ref<Image> currencyIcon;
    Ref<Slider> rewardLeftSlider;
};
