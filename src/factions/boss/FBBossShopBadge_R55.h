#pragma once
#include "engine/core/NotBuilt.h"

// Whether the player has seen the shops of the present boss event.
class FBBossShopBadge_R55 {
public:
    bool ShouldShowBadgeOnFactionBossShopTab() const
    {
        NOT_BUILT();
        return false;
    }
    void OnViewFactionShop() { NOT_BUILT(); }
    void OnViewFactionBossShop() { NOT_BUILT(); } // and that of the faction
};
