#pragma once
#include "ui/stack/UIScreen.h"

// All superstars that come with a subscription.
class SubscriptionViewAllJQVS : public UIScreen {
    COMPONENT(SubscriptionViewAllJQVS, UIScreen)
public:
    void Setup() override {}
    void PlayVipRoomTween(); // it is on top again
};
