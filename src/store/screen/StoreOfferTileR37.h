#pragma once
#include "engine/scene/Component.h"
#include "store/screen/StoreRowData.h"

// The tile of one offer.
class StoreOfferTileR37 : public Component {
    COMPONENT(StoreOfferTileR37, Component)
public:
    void Populate(const Ptr<StoreRowData>& row, StoreOfferCallback process, StoreRowOptions options);
    void HideTimer();
    void HideLimitCount();
};
