#include "store/StorePackOfferPopup.h"

void StorePackOfferPopup::ShowCashPackOffer(int64_t needed, Callback<> bought, Callback<> closed) { closed(); }
