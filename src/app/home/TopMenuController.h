#pragma once
#include "core/Singleton.h"

// The bar above the screens: currencies, level, home.
class TopMenuController : public Singleton<TopMenuController> {
    COMPONENT(TopMenuController, Singleton<TopMenuController>)
public:
    void OnClickHome();

    bool isClaimingDailyReward = false; // screens wait meanwhile
};
