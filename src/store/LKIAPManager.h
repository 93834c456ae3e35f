#pragma once
#include "core/Singleton.h"

// Purchases for real money.
class LKIAPManager : public SpindleSingleton<LKIAPManager> {
    COMPONENT(LKIAPManager, SpindleSingleton<LKIAPManager>)
public:
    bool isBuyAProduct = false; // one is under way
};
