#include "store/StorePackOfferPopup.h"

#include "engine/core/NotBuilt.h"

void StorePackOfferPopup::ShowCashPackOffer(int64_t needed, Callback<> bought, Callback<> closed)
{
    NOT_BUILT();
    closed();
}
