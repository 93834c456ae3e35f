#pragma once
#include "engine/core/Enum.h"
#include "engine/core/Event.h"
#include "engine/core/Map.h"
#include "engine/core/Ptr.h"
#include "net/TFServerOp.h"

#include <string>

class BookProgress_R46;
class Book_R46;
class Chapter_R46;
class NewPVEData_R46;
class NewPVEProgress_R46;
class Quest_R46;
class Value;

ENUM(PVE_STATUS_R46, None = 0, WinBattle, PartialReset, FullReset)

// The books that the server describes itself: which there are, which one the player is in, and the progress there.
class PVEManager_R46 {
public:
    PVEManager_R46();

    bool NeedsPVEData() const;                               // it was not asked for, or others have taken the place of a book that is over
    void GetPVEData();                                       // asks for the books then
    static Ptr<TFServerOp> AskForData(MessageCallback done); // allows another request when this one fails
    bool PlayerCanAccessTicketedEvent() const;
    void PopulateData(const Value& books); // the tables have to be loaded
    void PopulateProgress(const Value& books);

    // Entries that cost no ticket. The book says how many a chapter starts with, the progress how many are left.
    void CountFreeTicket(const BookProgress_R46& book);
    bool IsFreeTicketAvailable(); // for any book
    bool IsFreeTicketAvailableForBook(std::string_view bookId);
    bool IsFreeTicketAvailableForChapter(std::string_view bookId, std::string_view chapterId) const;

    bool IsAnyBookHasLeaderboardReward() const;
    bool CanActiveRulePopup(bool isTicketedEvent) const; // the active quest has rules or foes that need explaining

    Ptr<NewPVEData_R46> newPveDataR46;
    Ptr<NewPVEProgress_R46> newPveProgressR46;
    bool IsRequestGetData = false, parseDataDone = false, parseProgressDone = false;
    std::string currentBook;
    Ptr<Chapter_R46> currentChapter;
    Ptr<Quest_R46> currentQuest;
    PVE_STATUS_R46 pveStatus = PVE_STATUS_R46::None; // how the last match in a book ended, until the tours have told the player
    bool IsRunOver() const { return pveStatus == PVE_STATUS_R46::PartialReset || pveStatus == PVE_STATUS_R46::FullReset; }

    static inline Event<> OnPopulatePVEData_R46, OnPopulatePVEProgress_R46, OnUpdatePVETag_R50;

private:
    void CountFreeTicket(const Book_R46& book);
    void ForceCheckBookRecurBadge(); // counts the books that have begun meanwhile

    Map<std::string, Map<std::string, int>> m_freeEntries; // by book and chapter
    List<std::string> m_comingBooks;
    int64_t m_answeredAt = 0;
};
