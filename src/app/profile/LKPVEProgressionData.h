#pragma once
#include "engine/core/Callback.h"
#include "engine/core/List.h"
#include "engine/core/Map.h"
#include "engine/core/Ptr.h"
#include "engine/core/Value.h"

class ChapterData;
class QuestData;

// A quest that was cleared without a fight.
struct PVEAmbushData_r25 {
    std::string questLineId, difficulty, questId; // difficulty "0" to "2"
    int stars = 0;
};

// How far the player has come in the campaign and its events. The server keeps it; results of battles are noted here ahead of it.
//
// MapNodeStatus: quest line -> difficulty -> chapter -> quest -> "star" and more. A chapter or quest is open exactly when its
// map exists; a star count of -1 means that it was never played. NewLabelStatus has the same shape: what the map has yet to
// show as new, and under "unlock_seq" what it has yet to unlock before the player's eyes.
class LKPVEProgressionData {
public:
    using ChapterPtr = const Ptr<ChapterData>&;
    using QuestPtr = const Ptr<QuestData>&;

    static constexpr const char* kFirstQuest = "Q_QXN_001"; // of the campaign
    static constexpr std::string_view MapStatusDataVersion = "2.0";
    static constexpr std::string_view STAR_COUNT_KEY = "star", COMPLETED_LIST_KEY = "completed_list", NEW_LABEL_KEY = "new",
                                      CLEAR_FIRSTTIME_KEY = "clearfirsttime", SHOW_UNLOCK_SEQ = "unlock_seq",
                                      UNLOCK_BOOK_KEY = "unlock_book", UNLOCK_LEAGUE_KEY = "unlock_league",
                                      UNLOCK_DIFFICULTY_KEY = "unlock_difficulty", CLEAR_DAILY_LEAGUE_KEY = "clear_daily_league";

    std::string LastActiveQuest, LastActiveQuestMain, WonQuestInLastPVEBattle;
    int EarnedFactionXP = 0;
    List<std::string> AlreadyCollectedItems; // rewards that come once
    Value MapNodeStatus = ValueMap(), NewLabelStatus = ValueMap();
    Map<std::string, Map<std::string, List<int>>> StarDailyTour; // by book and difficulty
    List<PVEAmbushData_r25> pveAmbushData;
    int totalTheRoadStars = 0;

    // ---- LKPVEProgressionData: the server's record and look-ups
    static bool IsAwaited(); // asked for at the start, but not there yet: the home may come up before it
    void RefreshPVEProgress(Callback<bool, const Value&> callback);
    void DeserializePVEProgress(const Value& record); // all of it
    void DeserializePVEProgressWithoutClearPreviousProgress(const Value& record) { UpdatePVEProgress(record); }
    void UpdatePVEProgress(const Value& record); // a part of it
    void ParsePVEAmbushData(const Value& record);
    void UpdatePVEAmbushDataEndMatch(const Value& record);
    void ParsePvEProgressForCSS(const Value& record);

    Value GetQuestDictObject(int difficulty, QuestPtr quest, ChapterPtr chapter) const; // null when closed
    bool IsQuestUnlocked(int difficulty, QuestPtr quest, ChapterPtr chapter) const;
    static bool IsQuestUnlocked(const Value& node) { return node.IsMap() && node.Contains(STAR_COUNT_KEY); }
    bool GetQuestStarCount(int difficulty, QuestPtr quest, int& stars) const; // false and -1 when closed
    static int GetQuestStarCount(const Value& node);
    Value GetChapterStatusObjects(int difficulty, ChapterPtr chapter) const
    {
        return GetChapterDictInStatusList(difficulty, chapter, false);
    }
    bool ChapterUnlocked(int difficulty, ChapterPtr chapter) const { return bool(GetChapterStatusObjects(difficulty, chapter)); }
    bool NormalCheckIsLeagueUnlocked(int difficulty, ChapterPtr chapter) const { return ChapterUnlocked(difficulty, chapter); }
    static Value GetChapterDict(const Value& tree, int difficulty, ChapterPtr chapter, bool autoadd);
    Value GetChapterDictInStatusList(int difficulty, ChapterPtr chapter, bool autoadd) const
    {
        return GetChapterDict(MapNodeStatus, difficulty, chapter, autoadd);
    }
    Value GetChapterDictInNewList(int difficulty, ChapterPtr chapter, bool autoadd) const
    {
        return GetChapterDict(NewLabelStatus, difficulty, chapter, autoadd);
    }
    static Value GetQuestDictIn(const Value& tree, int difficulty, QuestPtr quest, bool autoadd);
    Value GetQuestDictInStatusList(int difficulty, QuestPtr quest, bool autoadd) const
    {
        return GetQuestDictIn(MapNodeStatus, difficulty, quest, autoadd);
    }
    Value GetQuestDictInNewList(int difficulty, QuestPtr quest, bool autoadd) const
    {
        return GetQuestDictIn(NewLabelStatus, difficulty, quest, autoadd);
    }
    int CountNeverPlayedQuestInLeague(int difficulty, ChapterPtr chapter) const;
    List<std::string> GetFightCardWrestlerList(int difficulty, ChapterPtr chapter) const;
    void SetFightCardWrestlerList(int difficulty, ChapterPtr chapter, const List<std::string>& ids); // an empty one removes it
    int GetFightCardLockedTotalTalent(int difficulty, ChapterPtr chapter) const;
    void ClearFightCardLockedTotalTalent(int difficulty, ChapterPtr chapter);
    bool GetQuestCSSClaimed(int difficulty, QuestPtr quest, int& timestamp) const;
    void SetQuestCSSClaimed(int difficulty, QuestPtr quest, int timestamp);
    static std::string_view GetDifficultyKey(int difficulty); // "normal", "hard", "hell"
    static std::string GetDictHeading(std::string_view bookId, const Value& book);
    static std::string GetDictHeadingFromLeague(std::string_view chapterId);
    static bool IsMainBook(std::string_view bookId) { return bookId == "Book_QXN"; }

    void LoadFromDict(const Value& section); // of the saved document
    void DeserializeAlreadyCollectedItems(const Value& list) { DeserializeCompletedMapNodes(AlreadyCollectedItems, list); }
    void DeserializeQuestProgression(const Value& document);
    static void DeserializeCompletedMapNodes(List<std::string>& items, const Value& list);
    static void DeserializeUnlockedMapNodes(List<std::string>& items, const Value& list) { DeserializeCompletedMapNodes(items, list); }
    static void DeserializeUnlockedAndNeverPlayedMapNodes(List<std::string>& items, const Value& list)
    {
        DeserializeCompletedMapNodes(items, list);
    }
    static void SetIntToTargetObject(const Value& node, std::string_view key, int value);
    // What stands under the key; with `add` a new map when nothing does.
    static Value GetTargetObject(const Value& node, std::string_view key, bool add);

    // ---- PlayerProgressRules: what opens when, results, labels
    bool IsChapterUnlocked(int difficulty, ChapterPtr chapter) const;
    bool IsChapterUnlocked(int difficulty, std::string_view chapterId) const;
    float ChapterQuestCompRate(int difficulty, ChapterPtr chapter, int& total, int& current) const;      // of the stars
    float ChapterQuestClearNodeRate(int difficulty, ChapterPtr chapter, int& total, int& current) const; // of the quests
    void AddLeagueToCompList(int difficulty, ChapterPtr chapter);
    bool IsLeagueComplete(int difficulty, ChapterPtr chapter) const;
    bool IsLeagueCompleteAll(ChapterPtr chapter, int difficulty) const { return IsLeagueComplete(difficulty, chapter); }
    bool IsLeagueCompleteAllDifficulties(ChapterPtr chapter) const;
    void AddUnlockedLeague(int difficulty, ChapterPtr chapter);
    void AddUnlockedChapter(int difficulty, std::string_view chapterId);
    void AddQuestToCompList(int difficulty, QuestPtr quest, int stars); // 0 when a battle begins, -1 for a quest that opens
    void AddQuestToCompList(int difficulty, std::string_view questId, int stars);

    void AddLeagueToNewList(int difficulty, ChapterPtr chapter, std::string_view key, int value);
    void AddLeagueToNewList(int difficulty, std::string_view chapterId, std::string_view key, int value);
    void AddQuestToNewList(int difficulty, QuestPtr quest, std::string_view key, int value);
    void AddQuestToNewList(int difficulty, std::string_view questId);
    void RemoveQuestFromNewList(int difficulty, QuestPtr quest, std::string_view key);
    void RemoveLeagueFromNewList(int difficulty, ChapterPtr chapter, std::string_view key);
    void ClearAllFlagInChapter(std::string_view key, int difficulty, ChapterPtr chapter);
    void AddLeagueToNewListWithKey(int difficulty, std::string_view questLine, std::string_view id, std::string_view key, int value);
    bool IsKeyExistInNewList(int difficulty, std::string_view questLine, std::string_view id, std::string_view key);
    void RemoveKeyInNewList(int difficulty, std::string_view questLine, std::string_view id, std::string_view key);

    void SetUnlockFeature(std::string_view type, std::string_view feature, std::string_view value);
    std::string GetUnlockFeature(std::string_view type) const; // the first one; empty for none
    std::string GetUnlockFeature(std::string_view type, std::string& value) const;
    void RemoveUnlockFeature(std::string_view type, std::string_view feature);
    bool ClearAllUnlockFeatures(std::string_view type);
    void ClearAllUnlockFeatures();

    void ClearLimitedTimeChapterProgress();
    void Debug_ClearAllLimitedTimeLeagueProgress();
    void Debug_RemoveQuestFromCompList(int difficulty, QuestPtr quest);
    Ptr<ChapterData> FindFurthestChapter(int difficulty) const;
    Ptr<QuestData> FindLastQuest(int difficulty) const;

    bool HasNewTheRoadBook() const;
    bool HasNewLTEBook(std::string_view chapterId = {}) const;
    bool HasNewPVEBook() const { return HasNewTheRoadBook() || HasNewLTEBook(); }
    static bool DidViewLTTBook();
    static void UserViewedLTTBook();
    static bool DidViewGautletBlitz(std::string_view groupId);
    static void UserViewedGautletBlitz(const std::string& groupId, int64_t endTime);

private:
    void ParseBook(const std::string& bookId, const Value& book);
    void ParseDifficulty(const std::string& bookId, const std::string& difficulty, const Value& record, const Value& questLine);
    bool ParseLeague(
        const std::string& bookId, const std::string& difficulty, const std::string& chapterId, const Value& record, const Value& chapters);
    int ParseQuest(const std::string& bookId, const std::string& difficulty, const std::string& questId, bool isNew, const Value& record,
        const Value& chapter);

    List<std::string> m_dailyBooks; // whose stars count for the daily claim, while a record is read
};
