#pragma once
#include "campaign/BookProgress_R46.h"
#include "campaign/Chapter_R46.h"
#include "campaign/ChapterData.h"
#include "campaign/PVEUtils_R46.h"

ENUM(BookType, Regular = 0, Premium)
ENUM(BookState, COMING = 0, ACTIVE, END, EXPIRED)

// Who sees a book.
struct Segmentation_R46 {
    bool IncludesPlayer() const;

    List<int> LeagueList; // none: all
    bool VIP = false;
};

// A tour for a limited time that the server describes itself. Times are its Unix seconds.
class Book_R46 {
public:
    using Chapters = Map<std::string, Ptr<Chapter_R46>>;

    static Ptr<Book_R46> Read(const Value& record); // a chapter that cannot be read is left out

    BookState GetBookState() const;
    bool IsShownNow() const; // from its start until its results expire
    const Chapters& GetChapterByType(int difficulty) const
    {
        return m_chapters[difficulty == 1 || difficulty == 2 ? size_t(difficulty) : 0];
    }
    std::string GetBadgeID() const { return BookID + "_" + ID; }

    // In a grand tour each chapter is a stage, and half of the players go on to the next.
    int CapQualifiedPlayer() const; // -1 for another book
    bool GrandTourIsQualifiedForTournamentRound() const;
    bool DoesNotNeedRank() const;

    std::string ID;     // of this run of it
    std::string BookID; // as in the table of chapters
    BookType Type = BookType::Premium;
    std::string RewardCurrency;
    int RawStartTime = 0, RawEndTime = 0, RawExpiredTime = 0;
    Segmentation_R46 Segmentation;
    int MinTalent = 0, MaxTalent = 0;
    bool HasBoss = false, IsWebGrandTour = false, isPremium = false;
    Ptr<Chapter_R46> GrandTourQualificationRound, GrandTourFinalRound;
    List<Ptr<Chapter_R46>> GrandTourTournamentRounds; // between those

private:
    void ParseData(const Value& record);
    void SetupRawStartEndTimeForHardHellMode();
    void SetupEventPhasesData();

    std::array<Chapters, 3> m_chapters; // by difficulty
};

// All such books.
class NewPVEData_R46 {
public:
    void ParseData(const Value& list);
    void UpdateBossData() const;
    void UpdateWebGrandTourData() const;

    Map<std::string, Ptr<Book_R46>> Books;
};
