#include "factions/feud/FactionFeudManager.h"
#include "app/profile/PlayerInfoScript.h"
#include "app/startup/SpindleStartUpScene.h"
#include "engine/core/NotBuilt.h"
#include "factions/members/AllianceManager.h"

DESCRIBE(FactionFeudManager) { SCENE("SpindleStartUpScene", Lasting::ThroughLoads); }

bool FactionFeudManager::IsReadyToCallGetFeudState()
{
    return SpindleStartUpScene::IsBlueprintsLoaded() && PlayerInfoScript::HasInstance() && PlayerInfoScript::Instance()->IsInitialized &&
           AllianceManager::IsInFaction();
}

void FactionFeudManager::OnLeaveFaction() { NOT_BUILT(); }
void FactionFeudManager::QueueUnifiedUpdate(UnifiedUpdateCallbackFlag flag) { NOT_BUILT(); }
void FactionFeudManager::UnifiedUpdate(UnifiedUpdateCallbackFlag flag, bool isAfterBattle) { NOT_BUILT(); }
void FactionFeudManager::SetFlagUpdateData(UnifiedUpdateCallbackFlag flag, bool isStale) { NOT_BUILT(); }
UnifiedUpdateCallbackFlag FactionFeudManager::ConvertRoutingStringToFlag(std::string_view route)
{
    using enum UnifiedUpdateCallbackFlag;
    if (route == "leaderboard") return Routing_Leaderboard;
    if (route == "teamsetup") return Routing_TeamSetup;
    if (route == "selectopponent") return Routing_Brawl;
    return route.empty() ? Routing_FeudHub : None;
}
void FactionFeudManager::LoadBrawlMatchMakeAnim(const std::string& id, bool shown) { shownAnimForBrawl.Set(id, shown); }
void FactionFeudManager::LoadBrawlEndBrawlAnim(const std::string& id, bool shown) { shownAnimForBrawlEnd.Set(id, shown); }
void FactionFeudManager::LoadFeudEndAnim(const std::string& id, bool shown) { shownAnimForFeudEnd.Set(id, shown); }
void FactionFeudManager::LoadFeudStartNotification(const std::string& id, bool shown) { factionFeudStartNotification.Set(id, shown); }
bool FactionFeudManager::ShouldLockWrestlers()
{
    NOT_BUILT();
    return false;
}
void FactionFeudManager::TriggerSaveLineup(Callback<> done)
{
    NOT_BUILT();
    done();
}
bool FactionFeudManager::CheckIfDefeated()
{
    NOT_BUILT();
    return false;
}
bool FactionFeudManager::IsBrawling() const
{
    NOT_BUILT();
    return false;
}
bool FactionFeudManager::IsStartSeen() const
{
    NOT_BUILT();
    return true;
}
void FactionFeudManager::MarkStartSeen() { NOT_BUILT(); }
void FactionFeudManager::CheckAndDisplayFactionFeudStartNotification() { NOT_BUILT(); }
