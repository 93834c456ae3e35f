#pragma once
#include "ui/stack/UIScreen.h"

// The offers that greet the player at home.
class HomeOffersPopupController : public UIScreen {
    COMPONENT(HomeOffersPopupController, UIScreen)
public:
    void Setup() override;
};
