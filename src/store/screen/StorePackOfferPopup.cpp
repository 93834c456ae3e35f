#include "store/screen/StorePackOfferPopup.h"

#include "store/screen/ContextualUpsellPopupController_R45.h"

void StorePackOfferPopup::ShowCashPackOffer(int64_t, Callback<> bought, Callback<> closed)
{
    ContextualUpsellPopupController_R45::Open("HardCurrency", std::move(bought), std::move(closed));
}
