#pragma once
#include "campaign/Quest_R46.h"
#include "engine/core/Callback.h"
#include "engine/core/Value.h"

class Book_R46;
class EnforcerSlot;
class RewardEntry;

ENUM(ChapterState, COMING = 0, ACTIVE, END, EXPIRED)
ENUM(LeaderboardStateR46, NONE = 0, ACTIVE, CLAIMABLE, CLAIMED)
ENUM(LeaderboardSegmentationType, All = 0, Leagues)

// What the ranks from Min to Max of a leaderboard earn.
struct PVELeaderboardRewardItem {
    int League = 1;
    int Min = 0, Max = 0;
    std::string Reward; // "HardCurrency:100,Token_Red:5"
};

// A chapter in one of the server's books, at one difficulty. Times are Unix seconds of the server.
class Chapter_R46 {
public:
    // Throws for what cannot be read.
    static Ptr<Chapter_R46> Read(const Value& record, const Ptr<Book_R46>& book, int difficulty);

    Ptr<Book_R46> Book() const { return m_book.Lock(); } // none once a newer reply has replaced it
    ChapterState GetChapterState(const Book_R46& book) const;
    ChapterState GetCurrentChapterState() const; // in the book that the player has opened
    Ptr<Quest_R46> FindQuest(std::string_view id) const;
    bool isScoringMatch() const { return ScoringStar.size() == 3; }
    void SetBossImageLinks(std::string path) { BossImageLinks = std::move(path); }

    // ---- BookLeaderboards
    bool ShouldGetLeaderboard() const; // it has no rows, or old ones
    void GetLeaderBoardData() const;   // asks the server when it should
    void GetGrandTourLeaderBoardData() const;
    void UpdateLeaderboardData(const Value& leaderboard);
    void UpdateLeaderboardState();
    void UpdatetimeRequest();
    bool ShouldRequestLBRewardData() const;
    void AfterRewards(Callback<> action) const; // asks for the rewards first if they are missing; runs in any case
    void SetLeaderBoardRewardData(const ValueList& tiers, int league, LeaderboardSegmentationType segmentation);
    const List<PVELeaderboardRewardItem>& GetLeaderBoardReward() const { return listPVELeaderboardReward; }
    List<Ptr<RewardEntry>> GetRewardEntriesByCurrentRank() const;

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

    int Rank = -1; // -1: the player has none
    bool CanClaimReward = false;
    LeaderboardStateR46 LeaderboardState = LeaderboardStateR46::NONE;
    Value LeaderboardData = ValueMap(); // the server's last reply, with all rows
    Value CurrentPlayerLBData = ValueMap();
    double lastTimeRequestLeaderboard = 0; // real time
    List<PVELeaderboardRewardItem> listPVELeaderboardReward;
    int lbLeagueID = 0; // for which those rewards are
    LeaderboardSegmentationType segmentLBType = LeaderboardSegmentationType::All;

private:
    void ParseData(const Value& record);
    void ReadEnforcerSlots(const Value& record);

    Weak<Book_R46> m_book;
    std::string m_bookId; // for requests: screens may still hold the chapter after its book was replaced
};
