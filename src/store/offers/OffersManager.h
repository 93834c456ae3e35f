#pragma once
#include "core/Singleton.h"
#include "engine/core/Value.h"

// The offers that the server has for the player now.
class OffersManager : public Singleton<OffersManager> {
    COMPONENT(OffersManager, Singleton<OffersManager>)
public:
    void UpdateOffers(Callback<bool, const Value&> done);
};
