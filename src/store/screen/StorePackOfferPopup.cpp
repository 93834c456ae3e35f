#include "store/screen/StorePackOfferPopup.h"

#include "engine/core/NotBuilt.h"
#include "ui/popups/SimplePopupController.h"

void StorePackOfferPopup::ShowCashPackOffer(int64_t needed, Callback<> bought, Callback<> closed)
{
    NOT_BUILT();
    if (const Ref<SimplePopupController> popup = SimplePopupController::Instance()) popup->ShowNotEnoughHardCurrency(needed);
    closed();
}
