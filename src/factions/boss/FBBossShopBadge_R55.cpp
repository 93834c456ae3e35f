#include "factions/boss/FBBossShopBadge_R55.h"

#include "engine/system/Preferences.h"

void FBBossShopBadge_R55::Load()
{
    viewedFactionShop = Preferences::GetText("fbbsb_vfs", "0") == "1";
    viewedFactionBossShop = Preferences::GetText("fbbsb_vfbs", "0") == "1";
    savedEventId = Preferences::GetText("fbbsb_seid");
}
void FBBossShopBadge_R55::Save() const
{
    Preferences::SetText("fbbsb_vfs", viewedFactionShop ? "1" : "0");
    Preferences::SetText("fbbsb_vfbs", viewedFactionBossShop ? "1" : "0");
    Preferences::SetText("fbbsb_seid", savedEventId);
    Preferences::Save();
}
void FBBossShopBadge_R55::ClearCache()
{
    viewedFactionShop = viewedFactionBossShop = false;
    savedEventId.clear();
    Save();
}

void FBBossShopBadge_R55::Populate()
{
    FactionBossBadge_R55::Populate();
    if (!savedEventId.empty() && savedEventId != currentEventId) ClearCache(); // the game was closed when that event ended
    if (ShouldShowBadgeOnFactionShopButton()) SetBadgeState(true, true, FactionBadgeType::FactionBossShopUnlocked);
}

bool FBBossShopBadge_R55::ShouldShowBadgeOnFactionShopButton()
{
    LoadOnce();
    return !viewedFactionShop && savedEventId != currentEventId;
}
bool FBBossShopBadge_R55::ShouldShowBadgeOnFactionBossShopTab()
{
    LoadOnce();
    return !viewedFactionBossShop && savedEventId == currentEventId;
}

void FBBossShopBadge_R55::OnViewFactionShop()
{
    if (!ShouldShowBadgeOnFactionShopButton()) return;
    viewedFactionShop = true;
    savedEventId = currentEventId;
    Save();
    SetBadgeState(false, true, FactionBadgeType::FactionBossShopUnlocked);
}
void FBBossShopBadge_R55::OnViewFactionBossShop()
{
    if (!ShouldShowBadgeOnFactionBossShopTab()) return;
    viewedFactionShop = viewedFactionBossShop = true;
    savedEventId = currentEventId;
    Save();
}

void FBBossShopBadge_R55::OnEventEndCallback()
{
    ClearCache();
    SetBadgeState(false, true, FactionBadgeType::FactionBossShopUnlocked);
}
