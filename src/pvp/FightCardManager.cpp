#include "pvp/FightCardManager.h"
#include "engine/core/NotBuilt.h"
#include "pvp/FightCard.h"

DESCRIBE(FightCardManager)
{
    SCENE("SpindleStartUpScene", Lasting::ThroughLoads);
}

void FightCardManager::RefreshWrestlerListInFightCards() { NOT_BUILT(); }
void FightCardManager::SetChapterTransID(const std::string& chapterId, const std::string& transactionId) { NOT_BUILT(); }
List<Ptr<FightCard>> FightCardManager::GetCurrentFightCards(HomeHubType)
{
    NOT_BUILT();
    return {};
}
void FightCardManager::OpenFightCard(const Ptr<FightCard>&) { NOT_BUILT(); }
void FightCardManager::DisplayRewardsScreen(const Ptr<FightCard>&) { NOT_BUILT(); }
Ptr<FightCard> FightCardManager::GetFightCardOfChapterID(std::string_view)
{
    NOT_BUILT();
    return nullptr;
}
