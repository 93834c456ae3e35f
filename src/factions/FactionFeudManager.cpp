#include "factions/FactionFeudManager.h"
#include "engine/core/NotBuilt.h"
#include "app/profile/PlayerInfoScript.h"
#include "app/startup/SpindleStartUpScene.h"
#include "factions/AllianceManager.h"

DESCRIBE(FactionFeudManager) { SCENE("SpindleStartUpScene", Lasting::ThroughLoads); }

bool FactionFeudManager::IsReadyToCallGetFeudState()
{
    return SpindleStartUpScene::IsBlueprintsLoaded() && PlayerInfoScript::HasInstance() && PlayerInfoScript::Instance()->IsInitialized &&
           AllianceManager::HasInstance() && AllianceManager::Instance()->HasJoinedFaction();
}

void FactionFeudManager::UnifiedUpdate(int flags, int64_t time) { NOT_BUILT(); }
void FactionFeudManager::QueueUnifiedUpdate(int flags) { NOT_BUILT(); }
void FactionFeudManager::LoadBrawlMatchMakeAnim(const std::string& id, bool shown) { shownAnimForBrawl.Set(id, shown); }
void FactionFeudManager::LoadBrawlEndBrawlAnim(const std::string& id, bool shown) { shownAnimForBrawlEnd.Set(id, shown); }
void FactionFeudManager::LoadFeudEndAnim(const std::string& id, bool shown) { shownAnimForFeudEnd.Set(id, shown); }
void FactionFeudManager::LoadFeudStartNotification(const std::string& id, bool shown) { factionFeudStartNotification.Set(id, shown); }
bool FactionFeudManager::ShouldLockWrestlers()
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
