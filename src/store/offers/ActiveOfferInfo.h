#pragma once
#include "engine/core/Callback.h"
#include "store/offers/OfferDisplayData.h"

class GrabBagInfo;

// Something that the store offers now.
class ActiveOfferInfo {
public:
    explicit ActiveOfferInfo(Ptr<GrabBagInfo> bag);
    std::string GetStoreTileTemplateName() const;

    Ptr<GrabBagInfo> grabBag;
    CombinationType combination = CombinationType::Banner;
};

using StoreOfferCallback = Callback<const Ptr<ActiveOfferInfo>&>; // the player wants this one
