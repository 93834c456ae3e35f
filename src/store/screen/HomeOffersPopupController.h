#pragma once
#include "store/offers/OfferConfirmCallback.h"
#include "ui/stack/UIScreen.h"

// The offers that greet the player at home. The question itself is the store's; this screen brings it up and goes with it.
class HomeOffersPopupController : public UIScreen {
    COMPONENT(HomeOffersPopupController, UIScreen)
public:
    void Setup() override {}
    Routine PushRoutine(Ptr<ScreenInfo> info) override;
    void PostPush() override;

private:
    Ptr<ScreenInfo> m_info;
};
