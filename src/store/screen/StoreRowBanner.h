#pragma once
#include "engine/scene/Component.h"

// A row of the store that one offer fills.
class StoreRowBanner : public Component {
    COMPONENT(StoreRowBanner, Component)
public:
    void SetSmallSize(float scale); // of its own size, for popups
};
