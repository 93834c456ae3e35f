#pragma once
#include "factions/boss/FactionBossBadge_R55.h"

// Each event opens the boss's shop anew. The news begins on the button of the faction's shop, and moves on to the tab in there.
class FBBossShopBadge_R55 : public FactionBossBadge_R55 {
public:
    bool ShouldShowBadgeOnFactionShopButton();
    bool ShouldShowBadgeOnFactionBossShopTab();
    void OnViewFactionShop();
    void OnViewFactionBossShop();
    void ClearCache();

    void Populate() override;
    void OnParseBossEventData() override { Populate(); }
    void OnEventEndCallback() override;

private:
    void Load() override;
    void Save() const;

    bool viewedFactionShop = false, viewedFactionBossShop = false;
};
