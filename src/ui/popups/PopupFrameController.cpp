#include "ui/popups/PopupFrameController.h"

#include "app/assets/ZQXResourceManager.h"
#include "core/OptionalFields.h"
#include "core/ZQXLocalization.h"
#include "engine/scene/Instantiate.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/Text.h"
#include "ui/stack/UITemplates.h"
#include "ui/tweens/UITweenController.h"

DESCRIBE(PopupFrameController)
{
    TEMPLATE("Prefabs/frontEnd_popupFrame");
    FIELDS(contentRoot, titleBarText, Scaffolding, GVXTilingBackground, EmptyLabel, buttonYes, buttonNo, buttonOK, buttonPurchase,
        buttonClose, okText, purchaseText, val_purchaseCost, currencyIcon, purchaseCostGO, showPopupTween, hidePopupTween,
        shrinkHidePopupTween)
    OPTIONAL_FIELDS(popHide)
    BUTTONS(OnClickYes, OnClickNo, OnClickOK, OnClickPurchase, OnClickClose)
}

Ref<PopupFrameController> PopupFrameController::CreatePopupScreenFrame(UIScreen& uiScreen, const Ref<SceneObject>& frameRoot,
    const Ref<SceneObject>& contentRoot, const std::string& title, bool showCloseButton)
{
    const Ref<PopupFrameController> frame = UITemplates::CreateInstance<PopupFrameController>(frameRoot, "frontEnd_popupFrame", true);
    if (!frame) return nullptr;
    contentRoot->SetParent(frame->contentRoot, Keep::Local);
    uiScreen.IntroTween = frame->showPopupTween;
    uiScreen.OutroTween = frame->hidePopupTween;
    if (!title.empty()) frame->ChangeTitleText(title);
    frame->onClickNo = frame->onClickClose = Bind(&uiScreen, &UIScreen::Back);
    frame->buttonClose->GetObject().SetActive(showCloseButton);
    return frame;
}

void PopupFrameController::ChangeTitleText(const std::string& title) { titleBarText->SetText(ZQXLocalization::Get(title)); }

void PopupFrameController::ConfigureStyle(bool isMetal)
{
    Scaffolding->SetActive(isMetal);
    GVXTilingBackground->SetActive(!isMetal);
}

void PopupFrameController::PopulateOkButton(const std::string& buttontext) { okText->SetText(buttontext); }

void PopupFrameController::PopulatePurchaseButton(
    const std::string& buttonText, const std::string& itemCost, const std::string& currencySpritePath, float overrideScaleFactor)
{
    purchaseText->SetText(buttonText);
    val_purchaseCost->SetText(itemCost);
    ZQXResourceManager::LoadOnDemandLooseTextureToImage(currencySpritePath, currencyIcon);
    // The picture of this currency has a wider margin below.
    currencyIcon->GetTransform().SetLocalPosition({155, currencySpritePath.ends_with("UI_Curreny_Hard") ? 42.8f : 54.2f, 0});
    const Vector3 scale = buttonPurchase->GetTransform().GetLocalScale();
    buttonPurchase->GetTransform().SetLocalScale({scale.x * overrideScaleFactor, scale.y * overrideScaleFactor, 1});
}
