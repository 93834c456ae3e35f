#pragma once
#include "engine/core/Callback.h"
#include "engine/scene/Component.h"

// What subscribers and VIPs get out of health packs.
class SubVipHealthPackController_r25 : public Component {
    COMPONENT(SubVipHealthPackController_r25, Component)
public:
    void PopulateUI();
};

// The strip that leads from there to the store.
class SubVipPromotionBarController_r25 : public Component {
    COMPONENT(SubVipPromotionBarController_r25, Component)
public:
    void SetPromotionIsLTVTargeting(bool isTargeting);
    Callback<> gotoStoreClickCallBack;
};

// A screen that steps aside while an offer of subscriptions covers it.
class IScreenUnderSubscriptionScreen {
public:
    virtual ~IScreenUnderSubscriptionScreen() = default;
    virtual void HideOnPushSubscriptionScreen() = 0;
    virtual void ShowOnCloseSubscriptionScreen() = 0;
};
