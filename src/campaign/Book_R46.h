#pragma once
#include "campaign/Chapter_R46.h"
#include "campaign/ChapterData.h"
#include "engine/core/Map.h"
#include "engine/core/NotBuilt.h"
#include "superstars/Forward.h"

class EnforcerSlot;

// A book that the server describes itself.
class Book_R46 {
public:
    Map<std::string, Ptr<Chapter_R46>> GetChapterByType(int difficulty) const
    {
        NOT_BUILT();
        return {};
    }

    std::string ID, GrandTourQualificationRound;
    bool IsWebGrandTour = false, isVipOnly = false;
    List<int> leagues; // that see it; none: all
    int64_t RawEndTime = 0;
};

// The player's results there.
struct QuestProgress_R46 {
    int Best = 0, Stars = 0;
};
// What enforcers add to one rule of scoring, as a fraction, and who they are.
struct BoostByEnforcer {
    List<Ptr<WrestlerItem>> wrestlers;
    float boost = 0;
};
class ChapterProgress_R46 {
public:
    float RewardBoost() const;                                       // a fraction
    Map<std::string, BoostByEnforcer> ScoreBoostByEnforcers() const; // by the id of the rule
    int GetCurrentStar() const
    {
        int stars = 0;
        for (const auto& [id, quest] : Quests) stars += quest->Stars;
        return stars;
    }

    int Best = 0;
    Map<std::string, Ptr<QuestProgress_R46>> Quests;
    List<Ptr<EnforcerSlot>> EnforcerSlots;
};

class PVEUtils_R46 {
public:
    static Ptr<Book_R46> GetBookById(std::string_view id);
    static List<Ptr<Book_R46>> GetActiveBook();
    static bool IsChapterUnlocked(int difficulty, std::string_view chapterId);
    static List<std::string> GetActiveBookIds();
    static Ptr<ChapterProgress_R46> GetChapterProgressById(std::string_view chapterId, int difficulty); // of the present book
    static Ptr<QuestProgress_R46> GetQuestProgressById(const Ptr<ChapterProgress_R46>& chapter, std::string_view questId);
    static int GetCurrentStar(std::string_view bookId, int difficulty, std::string_view chapterId);
    static void GetLeaderBoardStateIfEnd();
};

class PVEUtils_R505 {
public:
    static bool IsExpired(const Chapter_R46& chapter);
    static bool TourIsStillInAvailableStateBeforeTournamentRoundsStart(const Book_R46& book);
};
