#pragma once
#include "ui/stack/UIScreen.h"

class BeltItem_R39;
class BeltRuneCurrencyController_R39;
class Button;
class RectTransform;
class Text;

// The bar above the list of titles while the player picks several belts to sell: how many, and what they bring. The list below
// stays in reach. Pushed as "frontEnd_strap_mass_sell_r48".
class StrapMassSellController_R48 : public UIScreen {
    COMPONENT(StrapMassSellController_R48, UIScreen)
public:
    using Belts = List<Ptr<BeltItem_R39>>;
    // Either `sold` hears of the server's answer, or `cancelled` runs, whatever way the bar goes.
    static void ShowMassSell(float topHeight, Callback<bool> sold, Callback<> cancelled, const Belts& picked = {});
    static inline Callback<Belts> updateListSell; // tells the bar, while there is one, all that is picked now

    void Setup() override {}
    Routine PushRoutine(Ptr<ScreenInfo> info) override;
    Routine PopRoutine() override;
    void OnEnabled() override;
    void OnDisabled() override;
    void UpdateListSell(Belts belts);
    void OnClickSell(); // asks first
    void ConfirmSell();
    void SellBeltCallback(bool success, const Value&);
    void OnClickCancel() { Back(); }

    static int64_t PriceOf(const Belts& belts);
    static std::string DescribeSale(const Belts& belts); // what is lost

    Ref<RectTransform> topBg;
    Ref<Text> beltSelected;
    Ref<BeltRuneCurrencyController_R39> totalCurrencyEarnConfirmPopup;
    Ref<Button> sellButton;

private:
    Belts lstBelt;
    int64_t totalReceivedCurrency = 0;
    Callback<bool> sellCallback;
    Callback<> cancelCallback;
};
