#pragma once
#include "engine/core/Callback.h"
#include "engine/core/Ref.h"

#include <string>

class CanvasGroup;
class OffersData;

// What the player lacks for an offer.
struct OfferRequirement {
    static std::string NameOfMissingGroup(const OffersData& offer); // of the first subscription
    static void ExplainMissingSubscription(const OffersData& offer, Callback<> subscribe);
    static void TellThereAreNoProducts();
};

// Popups step aside while an offer of subscriptions covers them.
struct SteppingAside {
    static void Hide(const Ref<CanvasGroup>& group);
    static void Show(const Ref<CanvasGroup>& group); // as soon as that has gone
};
