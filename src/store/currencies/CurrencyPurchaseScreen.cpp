#include "store/currencies/CurrencyPurchaseScreen.h"

#include "app/home/BottomMenuController.h"
#include "app/startup/SceneFlowManager.h"
#include "store/currencies/CurrencyShop.h"
#include "ui/stack/ScreenFacts.h"
#include "ui/stack/UIManager.h"

DESCRIBE(CurrencyPurchaseScreenSCS)
{
    TEMPLATE("Prefabs/frontEnd_currency_purchase");
    FIELDS(shop)
    BUTTONS(OnClickBack, OnBackBattleSceneClicked)
}
static const ScreenFacts s_facts(
    CurrencyPurchaseScreenSCS::templateName, {.barWhenLeft = TitleBarStays::Always, .barWhenItComes = TitleBarStays::Always});

Routine CurrencyPurchaseScreenSCS::PushRoutine(Ptr<ScreenInfo> info)
{
    mShownAsOverlap = mShownAsOverlap || (info && info->TryGet<bool>("isOverlay"));
    const bool isForOnce = info && info->KeyExists("destroyWhenHidden");
    shop->Show(isForOnce && info->Get<bool>("destroyWhenHidden"), isForOnce ? info->TryGet<Callback<>>("callback") : nullptr);
    co_await UIScreen::PushRoutine(info);
}

void CurrencyPurchaseScreenSCS::OnClickBack()
{
    if (SceneFlowManager::InBattleScene()) OnBackBattleSceneClicked();
    else if (mShownAsOverlap || !BottomMenuController::HasInstance()) UIManager::Instance()->QueuePop();
    else BottomMenuController::Instance()->HandleBackButtonStack();
}

void CurrencyPurchaseScreenSCS::OnBackBattleSceneClicked()
{
    shop->Hide();
    UIManager::Instance()->QueuePop();
}
