#pragma once
#include "core/Singleton.h"
#include "engine/core/List.h"
#include "engine/core/Ptr.h"

class FightCard;
class WrestlerItem;
enum class HomeHubType : int;

// Fight cards: rows of battles for which a lineup is locked.
class FightCardManager : public Singleton<FightCardManager> {
    COMPONENT(FightCardManager, Singleton<FightCardManager>)
public:
    void RefreshWrestlerListInFightCards();
    List<Ptr<FightCard>> GetCurrentFightCards(HomeHubType hub = HomeHubType(0)); // 0: of all hubs
    Ptr<FightCard> GetFightCardOfChapterID(std::string_view chapterId);          // of the current ones; may be none
    void OpenFightCard(const Ptr<FightCard>& card);                              // as a tap on its tile
    void DisplayRewardsScreen(const Ptr<FightCard>& card);
    // After a battle of a card: the health that each opponent has left, as a fraction, and who won it.
    void UpdateOpponentHealth(const List<float>& health, const std::string& chapterId, const std::string& questId);
    void RecordPlayerVictory(const std::string& chapterId, const std::string& questId, const List<Ptr<WrestlerItem>>& superstars);
    void SetChapterTransID(const std::string& chapterId, const std::string& transactionId);

    List<Ptr<FightCard>> CurrentFightCards; // in the order of their table; built when first asked for
};
