#include "factions/FactionFeudManager.h"
#include "engine/core/NotBuilt.h"

DESCRIBE(FactionFeudManager)
{
    SCENE("SpindleStartUpScene", Lasting::ThroughLoads);
}

void FactionFeudManager::UnifiedUpdate(int flags, int64_t time) { NOT_BUILT(); }
void FactionFeudManager::LoadBrawlMatchMakeAnim(const std::string& id, bool shown) { NOT_BUILT(); }
void FactionFeudManager::LoadBrawlEndBrawlAnim(const std::string& id, bool shown) { NOT_BUILT(); }
void FactionFeudManager::LoadFeudEndAnim(const std::string& id, bool shown) { NOT_BUILT(); }
void FactionFeudManager::LoadFeudStartNotification(const std::string& id, bool shown) { NOT_BUILT(); }
bool FactionFeudManager::ShouldLockWrestlers()
{
    NOT_BUILT();
    return false;
}
