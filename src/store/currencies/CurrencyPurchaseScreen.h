#pragma once
#include "core/Singleton.h"
#include "ui/stack/UIScreen.h"

class CurrencyShop;

// The plain shop of currencies as a panel of the bottom menu.
class CurrencyPurchaseScreen : public Singleton<CurrencyPurchaseScreen> {
    COMPONENT(CurrencyPurchaseScreen, Singleton<CurrencyPurchaseScreen>)
public:
    void MenuShowFunc() { Show(); } // its panel has come
    void MenuHideFunc() {}
    void Show(); // over whatever there is
    void Hide();
    void OnClickBack();
    void OnBackBattleSceneClicked() { Hide(); }
    bool IsStoreMenuActive() const;

    void OnFrame() override;

    Ref<CurrencyShop> shop;
    bool mShownAsOverlap = false; // the back key works
};

// The same on the stack of screens.
//
//     "destroyWhenHidden": bool, and with it "callback": Callback<>; "isOverlay": bool
class CurrencyPurchaseScreenSCS : public UIScreen {
    COMPONENT(CurrencyPurchaseScreenSCS, UIScreen)
public:
    static constexpr const char* templateName = "frontEnd_currency_purchase";

    void Setup() override {}
    Routine PushRoutine(Ptr<ScreenInfo> info) override;
    void Back() override { OnClickBack(); }
    void OnClickBack();
    void OnBackBattleSceneClicked();

    Ref<CurrencyShop> shop;
    bool mShownAsOverlap = false;
};
