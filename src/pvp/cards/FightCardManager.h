#pragma once
#include "core/Singleton.h"
#include "engine/core/Map.h"
#include "engine/core/Routine.h"

class ChapterData;
class DateTime;
class FightCard;
class FightCardData;
class WrestlerItem;
enum class HomeHubType : int;

// The fight cards that are on offer now.
class FightCardManager : public Singleton<FightCardManager> {
    COMPONENT(FightCardManager, Singleton<FightCardManager>)
public:
    List<Ptr<FightCard>> GetCurrentFightCards(HomeHubType hub = HomeHubType(0)); // 0: of all hubs
    Ptr<FightCard> GetFightCardOfChapterID(std::string_view chapterId);          // of the current ones; may be none
    static void RestoreRun(FightCard& card);                                     // as the campaign's progress has kept it
    static bool CheckFightCardAvailability(const FightCardData& row);
    static List<Ptr<ChapterData>> GetCurrentFightCardLeagues(); // the chapters of fight cards that are open
    static DateTime GetNextTicketDate();                        // the next Sunday, never today

    void OpenFightCard(const Ptr<FightCard>& card); // as a tap on its tile
    void DisplayRewardsScreen(const Ptr<FightCard>& card);
    void DisplayResultsScreen(const Ptr<FightCard>& card, bool isQuit);
    // After a battle of a card: the health that each opponent has left, as a fraction, and who won it.
    void UpdateOpponentHealth(const List<float>& health, const std::string& chapterId, const std::string& questId);
    void RecordPlayerVictory(const std::string& chapterId, const std::string& questId, const List<Ptr<WrestlerItem>>& superstars);

    void RefreshWrestlerListInFightCards();
    void SetChapterTransID(const std::string& chapterId, const std::string& transactionId) { m_transactions.Set(chapterId, transactionId); }
    void FlagFightCardForJoinPending(Ptr<FightCard> card) { m_joining = std::move(card); } // its request is on the way
    void FlagPendingFightCardJoined(const std::string& transactionId);                     // the reply to it
    void SetFightCardWrestlersInFightcard(const FightCard& card, bool inFightCard);        // locks its superstars, or frees them
    void ForceResetFightCard(const std::string& cardId);                                   // begins anew, after a run

    List<Ptr<FightCard>> CurrentFightCards; // in the order of their table

private:
    void UpdateCards();                                           // some may have begun or ended
    Ptr<FightCard> MakeCard(const Ptr<FightCardData>& row) const; // none when its chapter holds no fight card
    Routine FreeAtItsEnd(Ptr<FightCard> card);
    Routine PushWhenFree(const char* screen, Ptr<FightCard> card, bool isQuit);

    Map<std::string, std::string> m_transactions; // by chapter
    Ptr<FightCard> m_joining;
};
