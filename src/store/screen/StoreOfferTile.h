#pragma once
#include "engine/scene/Component.h"
#include "store/offers/ActiveOfferInfo.h"

// The tile of one offer, in its older look.
class StoreOfferTile : public Component {
    COMPONENT(StoreOfferTile, Component)
public:
    void SetupGrabBag(StoreOfferCallback process, int index, const Ptr<GrabBagInfo>& bag);
    void HideLimitCount();
};
