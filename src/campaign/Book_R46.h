#pragma once
#include "campaign/Chapter_R46.h"
#include "campaign/ChapterType.h"
#include "engine/core/Map.h"

#include <array>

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
    const Chapters& GetChapterByType(int difficulty) const { return m_chapters[size_t(ChapterTypeOf(difficulty))]; }
    std::string GetBadgeID() const { return BookID + "_" + ID; }

    // In a grand tour each chapter is a stage, and half of the players go on to the next.
    int CapQualifiedPlayer() const; // -1 for another book
    bool GrandTourIsQualifiedForTournamentRound() const;
    bool DoesNotNeedRank() const;

    // ---- BookLeaderboards
    void CheckAndGetLeaderboardState();     // asks for the player's ranks, at most once in an interval
    void ForceGetLeaderboardEnded();        // asks for the final ranks, once
    std::string GetUnlockedChapter() const; // JSON: by difficulty, the open chapters that have a leaderboard
    void UpdateAllChapterData(int difficulty, std::string_view chapterId, const Value& rankEntry);
    static void UpdateChapterData(const Chapters& chapters, const Value& rankEntry, std::string_view chapterId);
    void UpdateChapterLeaderboardData(std::string_view chapterId, const Value& leaderboard, int difficulty);
    void UpdateChapterLeaderboardData_R505(std::string_view chapterId, const Value& leaderboard); // one for all difficulties
    void SetChapterClaimableStateByDiff(int difficulty, std::string_view chapterId, bool canClaim);
    bool IsAnyChapterClaimable(bool useOwnId) const; // false: by the progress in the book that the player has opened

    std::string ID;     // unique: another one each time that the book runs
    std::string BookID; // as in the table of chapters
    BookType Type = BookType::Premium;
    std::string RewardCurrency;
    int RawStartTime = 0, RawEndTime = 0, RawExpiredTime = 0;
    Segmentation_R46 Segmentation;
    int MinTalent = 0, MaxTalent = 0;
    bool HasBoss = false, IsWebGrandTour = false, isPremium = false;
    Ptr<Chapter_R46> GrandTourQualificationRound, GrandTourFinalRound;
    List<Ptr<Chapter_R46>> GrandTourTournamentRounds; // between those

    bool firstTimeGetLeaderboard = true, requestedGetLeaderboardEnded = false;
    double lastTimeRequestLeaderboard = 0; // real time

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
