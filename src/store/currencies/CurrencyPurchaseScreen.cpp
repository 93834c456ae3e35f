#include "store/currencies/CurrencyPurchaseScreen.h"

#include "app/home/BottomMenuController.h"
#include "app/home/MenuBaseScript.h"
#include "app/startup/SceneFlowManager.h"
#include "engine/input/Input.h"
#include "engine/scene/Find.h"
#include "store/currencies/CurrencyShop.h"
#include "store/screen/StoreMain.h"
#include "ui/stack/ScreenFacts.h"
#include "ui/stack/UIManager.h"

DESCRIBE(CurrencyPurchaseScreen)
{
    FIELDS(shop)
    OPERATIONS(MenuShowFunc, MenuHideFunc)
    BUTTONS(OnClickBack, OnBackBattleSceneClicked)
}
DESCRIBE(CurrencyPurchaseScreenSCS)
{
    TEMPLATE("Prefabs/frontEnd_currency_purchase");
    FIELDS(shop)
    BUTTONS(OnClickBack, OnBackBattleSceneClicked)
}
static const ScreenFacts s_facts(
    CurrencyPurchaseScreenSCS::templateName, {.barWhenLeft = TitleBarStays::Always, .barWhenItComes = TitleBarStays::Always});

// ---- The panel

void CurrencyPurchaseScreen::Show()
{
    mShownAsOverlap = true;
    shop->Show();
}
void CurrencyPurchaseScreen::Hide()
{
    mShownAsOverlap = false;
    shop->Hide();
}
bool CurrencyPurchaseScreen::IsStoreMenuActive() const { return shop->IsStoreMenuActive(); }

void CurrencyPurchaseScreen::OnClickBack()
{
    if (SceneFlowManager::InBattleScene()) return Hide();
    mShownAsOverlap = false;
    if (StoreMain::IsShown()) BottomMenuController::Instance()->BackToHomeMenu();
    else if (const Ref<MenuBaseScript> panel = GetComponentAbove<MenuBaseScript>(Inactive::Include)) panel->ForceHide();
    shop->HideDone();
}

void CurrencyPurchaseScreen::OnFrame()
{
    if (mShownAsOverlap && Input::WasPressed(Key::Escape)) OnClickBack();
}

// ---- On the stack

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
