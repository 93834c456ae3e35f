#include "gacha/boxes/pull/SBGNotEnoughItemPopupController.h"

#include "app/assets/ZQXResourceManager.h"
#include "app/home/ScreenQueries.h"
#include "core/ZQXLocalization.h"
#include "engine/ui/Image.h"
#include "engine/ui/Slider.h"
#include "engine/ui/Text.h"
#include "gacha/boxes/SBGMainController.h"
#include "ui/TemplateParts.h"
#include "ui/text/Grouped.h"

DESCRIBE(SBGNotEnoughItemPopupController)
{
    TEMPLATE("Prefabs/frontEnd_sbg_notenoughitem_popup");
    FIELDS(okButton, buyButton, someLeftContainer, noneLeftContainer, rewardLeftText, descriptionPriceText, buttonPriceText,
        rewardLeftSlider, currencyIcon, someLeftWords, noneLeftWords)
    BUTTONS(OnClickBuy, OnClickOk, OnClickClose)
}

Routine SBGNotEnoughItemPopupController::PushRoutine(Ptr<ScreenInfo> info)
{
    const int left = info->TryGet<int>("rewardLeft"), total = info->TryGet<int>("rewardTotal"), cost = info->TryGet<int>("newCost");
    for (const Ref<SceneObject>& part : {someLeftContainer, buyButton}) Switch(part, left > 0);
    for (const Ref<SceneObject>& part : {noneLeftContainer, okButton}) Switch(part, left <= 0);
    Write(rewardLeftText, ZQXLocalization::Fill("!!R32_SBG_REWARDS_LEFT", left));
    rewardLeftSlider->SetValue(total > 0 ? float(left) / float(total) : 0);
    Write(descriptionPriceText, ZQXLocalization::Fill("!!R32_SBG_PULL_FOR", cost));
    Write(buttonPriceText, Grouped(cost));
    if (const std::string icon = info->TryGet<std::string>("currencyIcon"); !icon.empty())
        ZQXResourceManager::LoadOnDemandLooseTextureToImage(icon, currencyIcon);
    const bool isShared = info->TryGet<bool>("isShared"); // nobody else draws from a box of his own
    Write(someLeftWords, ZQXLocalization::Get(isShared ? "!!SBG_FEW_LEFT" : "!!SBG_FEW_LEFT_OWN"));
    Write(noneLeftWords, ZQXLocalization::Get(isShared ? "!!SBG_NONE_LEFT" : "!!SBG_NONE_LEFT_OWN"));
    co_await UIScreen::PushRoutine(info);
}

void SBGNotEnoughItemPopupController::OnClickBuy()
{
    constexpr int kLargestPull = 2;
    CloseScreen();
    if (const Ref<SBGMainController> box = FindOnStack<SBGMainController>()) box->OnClickGachaPull(kLargestPull);
}
