#pragma once
#include "engine/core/Enum.h"
#include "engine/core/List.h"
#include "engine/core/Ptr.h"

#include <string>

class Book_R46;
class EnforcerSlot;
class QuestLoadoutData;
class Value;

ENUM(ChapterState, COMING = 0, ACTIVE, END, EXPIRED)

// A quest as one of the server's books has it; the rest stands in the row with its id.
class Quest_R46 {
public:
    void ParseData(const Value& record);
    Ptr<QuestLoadoutData> GetLoadout() const; // the first foe
    List<Ptr<QuestLoadoutData>> GetAllLoadouts() const;
    bool CheckHasBoss();

    std::string QuestID;
    int MaxScore = 0;
    int MaxRewardWin = 0;  // of the book's currency, at that score
    List<std::string> OTR; // rewards that come once: "HardCurrency:10"
    List<std::string> Loadout;
    int Persistency = 0; // 1: its foes keep their wounds
    int ScoringTurn = -1;
    List<int> MatchType;
    bool HasBoss = false;
    int diff = 0;
};

// A chapter of such a book at one difficulty. Times are Unix seconds of the server.
class Chapter_R46 {
public:
    // Throws for what cannot be read.
    static Ptr<Chapter_R46> Read(const Value& record, const Ptr<Book_R46>& book, int difficulty);

    Ptr<Book_R46> Book() const { return m_book.Lock(); } // none once a newer reply has replaced it
    ChapterState GetChapterState(const Book_R46& book) const;
    ChapterState GetCurrentChapterState() const; // in the book that the player has opened
    Ptr<Quest_R46> FindQuest(std::string_view id) const;
    bool isScoringMatch() const { return ScoringStar.size() == 3; }

    std::string ChapterID, LeaderboardID;
    int diff = 0;
    List<Ptr<Quest_R46>> Quests;
    int MinTalent = 0, MaxTalent = 0;
    bool HasBoss = false;
    std::string BossImageLinks;

    int FreeEntry = 0;
    std::string TicketID; // the currency that pays an entry
    List<int> EntryCost;  // of the first, the second, ...
    List<int> AutoClearRequired, DisableAutoClear;

    bool ActiveScoring = false, IsHealthReward = false;
    List<std::string> ScoringRules; // ids, those with the most points first
    List<float> ScoringStar;        // fractions of a quest's MaxScore
    List<int> HealthRewards = {2, 3, 5};
    List<Ptr<EnforcerSlot>> EnforcerSlots;

    int RawExpiredTime = 0; // its results are shown until then
    int RawWebGrandTourStartTime = 0, RawWebGrandTourEndTime = 0, RawWebGrandTourLeaderBoardExpiredTime = 0; // as a stage of a grand tour
    int Rank = -1;
    bool CanClaimReward = false;

private:
    void ParseData(const Value& record);
    void ReadEnforcerSlots(const Value& record);

    Weak<Book_R46> m_book;
};
