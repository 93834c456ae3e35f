#pragma once
#include "engine/core/Enum.h"
#include "engine/core/Ptr.h"

#include <string>

class OffersData;

// Follows one visit to the shop at a time, from where it began to its end, and reports each step.
//
//     PaymentFunnel::SetCategory(PaymentFunnel::Category::StoreHomeScreen); // the button of the store
//     PaymentFunnel::SetStep(PaymentFunnel::Step::OfferTap, offer);
//
// Steps outside a visit are dropped; but a tap on an offer of the store begins one.
class PaymentFunnel {
public:
    ENUM_IN_CLASS(Category, None = 0, StoreHomeScreen, OfferIDHomeScreen, TopBarCashCoinTap, NECPopup, VIPPage, Subscription, Other)
    ENUM_IN_CLASS(Step, None = 0, Start, EnterStore, StoreLoaded, NECLoaded, OfferTap, OfferNestedTap, BuyButtonTap, CloseOfferDetailPopup,
        CloseNestedOffer, CloseNECPopup, CloseSubsPopup, CloseSubsPopupNotEnd, ExitStore, PurchaseSuccess, PurchaseCancel, PurchaseFailed)

    static void SetCategory(Category category, const Ptr<OffersData>& offer = nullptr); // unless a visit goes on
    static void SetStep(Step step, const Ptr<OffersData>& offer = nullptr, const std::string& offerIDs = {});
    static void SetStepStoreLoaded(const std::string& offerIDs); // joined by ";"; those of the first time count from then on
    static void SetStepNECLoaded(const std::string& offerID);    // a popup shows its offer; "null": none

    static inline Step ignoreStep = Step::None; // swallowed once
};
