#pragma once
#include "ui/stack/UIScreen.h"

class CurrencyShop;

// The plain shop of currencies.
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
