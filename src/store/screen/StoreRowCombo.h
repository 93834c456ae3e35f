#pragma once
#include "engine/scene/Component.h"
#include "store/screen/StoreRowData.h"

// A row of the store that two or three offers share.
class StoreRowCombo : public Component {
    COMPONENT(StoreRowCombo, Component)
public:
    void Populate(const Ptr<StoreRowData>& row, StoreOfferCallback process, StoreRowOptions options);
    void SetSmallSize(float scale);
    void HideTimer();
    void HideLimitCount();
};
