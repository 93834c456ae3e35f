#pragma once
#include "engine/core/Callback.h"

// Offers more hard currency when a price is out of reach.
class StorePackOfferPopup {
public:
    static void ShowCashPackOffer(int64_t needed, Callback<> bought, Callback<> closed);
};
