#pragma once
#include "engine/core/Callback.h"
#include "engine/scene/Component.h"

// The strip that advertises subscriptions and VIP, and leads to the store.
class SubVipPromotionBarController_r25 : public Component {
    COMPONENT(SubVipPromotionBarController_r25, Component)
public:
    void SetPromotionIsLTVTargeting(bool isTargeting);
    Callback<> gotoStoreClickCallBack;
};
