#pragma once
#include "engine/core/Callback.h"
#include "engine/core/List.h"
#include "engine/core/Value.h"
#include "engine/scene/Component.h"

class BeltItem_R39;
class BeltRuneCurrencyController_R39;
class Button;
class Text;

// The bar above the list of titles while the player picks several belts to sell: how many, and what they bring.
class StrapMassSellController_R48 : public Component {
    COMPONENT(StrapMassSellController_R48, Component)
public:
    using Belts = List<Ptr<BeltItem_R39>>;
    void ShowMassSell(Callback<bool> sold, Callback<> cancelled);
    void UpdateListSell(const Belts& belts);
    void OnClickSell(); // asks first
    void ConfirmSell();
    void SellBeltCallback(bool success, const Value&);
    void OnClickCancel();

    static int64_t PriceOf(const Belts& belts);
    static std::string DescribeSale(const Belts& belts); // what is lost

    Ref<Text> beltSelected;
    Ref<BeltRuneCurrencyController_R39> totalCurrencyEarnConfirmPopup;
    Ref<Button> sellButton;

private:
    Belts lstBelt;
    int64_t totalReceivedCurrency = 0;
    Callback<bool> sellCallback;
    Callback<> cancelCallback;
};
