#include "pvp/FightCardManager.h"
#include "engine/core/NotBuilt.h"

DESCRIBE(FightCardManager)
{
    SCENE("SpindleStartUpScene", Lasting::ThroughLoads);
}

void FightCardManager::RefreshWrestlerListInFightCards() { NOT_BUILT(); }
void FightCardManager::SetChapterTransID(const std::string& chapterId, const std::string& transactionId) { NOT_BUILT(); }
