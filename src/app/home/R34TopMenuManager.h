#pragma once
#include "core/Singleton.h"

// The bar above the home: who the player is, currencies, VIP, and the ways to profile, settings and store.
class R34TopMenuManager : public Singleton<R34TopMenuManager> {
    COMPONENT(R34TopMenuManager, Singleton<R34TopMenuManager>)
public:
    void ShowXPAnimation(int64_t deltaXP);
};
