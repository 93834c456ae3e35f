#pragma once
#include "data/DataManager.h"

class QuestData;
struct ChaptersFlatBufferDataRaw;

ENUM(HomeHubType, None = 0, Career, Events)

ENUM(QuestLineEnum, Tutorial, Main, Special, Event, Recurrent, Daily, FightCard, PremiumRecurrent, PvP, FF, Invasion, Count)

// A chapter of the campaign or of an event; its quests stand on a map.
class ChapterData : public FlatRow<ChaptersFlatBufferDataRaw> {
public:
    std::string_view Name() const;
    std::string_view BookID() const;   // may be empty
    std::string_view BookName() const; // a text key
    std::string_view BookTexture() const;
    std::string_view QABDesc() const;
    QuestLineEnum QuestLine() const; // throws for a name that no quest line has
    int VipReq() const;
    bool IgnoreQuickAccessBar() const;
    bool IsFightCard() const;
    bool IsTicketedEventR46() const;
    List<int> DailyClaimSegment() const;              // league levels
    int64_t CheckChapterAvailability();               // seconds left; 0: no end or not there, -1: not yet
    int GetLeagueUnlockChapter(int difficulty) const; // the league level that opens it
    List<int> MinLeague() const;          // the league levels that open it, by difficulty
    bool isChallengeChapter() const;
    bool IsUnlocked(int difficulty) const; // by the player's league
    bool Active() const;                   // by its times
    List<Ptr<QuestData>> Quests() const;
    List<Ptr<QuestData>> QuestsWithDifficulty(int difficulty) const;
};

class ChapterDataManager : public DataManager<ChapterData> {
    BINARY_TABLE_MANAGER(ChapterDataManager)
public:
    bool IsChapterActive(const Ptr<ChapterData>& chapter) const;
    static bool IsFTUEChapter(const ChapterData& chapter); // of the guided beginning
    Map<std::string, List<Ptr<ChapterData>>> BookDict() const;
    List<Ptr<ChapterData>> GetChapterListByBookID(std::string_view bookId) const;
    List<Ptr<ChapterData>> GetActiveLTEEvents(bool oneForEachBook, HomeHubType hub, int league = 0);
    List<Ptr<ChapterData>> GetPVEBooks() const; // the first chapter of each book of the main line
    void UpdateTriggerLTT(); // tours that the league has opened
};
