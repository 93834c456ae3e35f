#include "pvp/FightCardManager.h"
#include "engine/core/NotBuilt.h"
#include "pvp/FightCard.h"

DESCRIBE(FightCardManager) { SCENE("SpindleStartUpScene", Lasting::ThroughLoads); }

void FightCardManager::RefreshWrestlerListInFightCards() { NOT_BUILT(); }
void FightCardManager::SetChapterTransID(const std::string& chapterId, const std::string& transactionId) { NOT_BUILT(); }
void FightCardManager::UpdateOpponentHealth(const List<float>&, const std::string&, const std::string&) { NOT_BUILT(); }
void FightCardManager::RecordPlayerVictory(const std::string&, const std::string&, const List<Ptr<WrestlerItem>>&) { NOT_BUILT(); }
List<Ptr<FightCard>> FightCardManager::GetCurrentFightCards(HomeHubType hub)
{
    if (CurrentFightCards.empty()) NOT_BUILT(); // making them from the rows that are available now
    List<Ptr<FightCard>> cards = CurrentFightCards;
    if (hub != HomeHubType::None) cards.RemoveIf([&](const Ptr<FightCard>& card) { return card->Chapter->HomeHubType() != hub; });
    return cards;
}
void FightCardManager::OpenFightCard(const Ptr<FightCard>&) { NOT_BUILT(); }
void FightCardManager::DisplayRewardsScreen(const Ptr<FightCard>&) { NOT_BUILT(); }
Ptr<FightCard> FightCardManager::GetFightCardOfChapterID(std::string_view chapterId)
{
    return GetCurrentFightCards().Find([&](const Ptr<FightCard>& card) { return card->Data->ChapterID == chapterId; });
}
