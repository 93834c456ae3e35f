#pragma once
#include "core/Follow.h"

// As long as a payment is open, its product says so in place of the price. Who shows a price calls this at its end, and is called again
// when that changes:
//
//     void OfferTile::ShowPrice()
//     {
//         Write(priceText, m_offer->GetOfferPrice(m_product).now);
//         OpenPayments::Follow(this, &OfferTile::ShowPrice);
//     }
struct OpenPayments {
    static inline Event<> changed;

    template <class C, class Operation>
    static void Follow(C* self, Operation show)
    {
        if (!changed.Contains(Bind(self, show))) ::Follow(self, changed, show);
    }
};
