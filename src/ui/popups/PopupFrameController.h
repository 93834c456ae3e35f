#pragma once
#include "ui/stack/UIScreen.h"

class Button;
class Image;
class Text;

// The frame around popups that are screens: title, close button and four more, and how it comes and goes.
class PopupFrameController : public Component {
    COMPONENT(PopupFrameController, Component)
public:
    // Puts the content into a new frame, which the screen then uses. None when the frame's template has no controller.
    static Ref<PopupFrameController> CreatePopupScreenFrame(UIScreen& uiScreen, const Ref<SceneObject>& frameRoot,
        const Ref<SceneObject>& contentRoot, const std::string& title = {}, bool showCloseButton = true);
    void ChangeTitleText(const std::string& title); // a key
    void ConfigureStyle(bool isMetal = true);
    void PopulateOkButton(const std::string& buttontext);
    void PopulatePurchaseButton(
        const std::string& buttonText, const std::string& itemCost, const std::string& currencySpritePath, float overrideScaleFactor = 1);

    void OnClickYes() { onClickYes(); }
    void OnClickNo() { onClickNo(); }
    void OnClickOK() { onClickOK(); }
    void OnClickPurchase() { onClickPurchase(); }
    void OnClickClose() { onClickClose(); }

    Callback<> onClickYes, onClickNo, onClickOK, onClickPurchase, onClickClose;

    Ref<SceneObject> contentRoot;
    Ref<Text> titleBarText;
    Ref<SceneObject> Scaffolding, GVXTilingBackground, EmptyLabel; // the first two are the styles
    Ref<Button> buttonYes, buttonNo, buttonOK, buttonPurchase, buttonClose;
    Ref<Text> okText, purchaseText, val_purchaseCost;
    Ref<Image> currencyIcon;
    Ref<SceneObject> purchaseCostGO;
    Ref<UITweenController> showPopupTween, hidePopupTween, shrinkHidePopupTween, popHide;
};
