#pragma once
#include "ui/stack/UIScreen.h"

// The faction's merchandise that is for this player.
class MerchStoreFullscreenController : public UIScreen {
    COMPONENT(MerchStoreFullscreenController, UIScreen)
public:
    void Setup() override;

    std::string currentCurrencyID;
};
