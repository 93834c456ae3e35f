#pragma once
#include "campaign/MapNodeTemplateData.h"
#include "superstars/Forward.h"

#include <array>

class EnforcerSlot;

// The player's results in the books that the server describes itself.

struct QuestProgress_R46 {
    void UpdateProgress(const Value& record); // of the present run through the chapter
    void UpdateBestScore(const Value& record);

    int Best = 0, Stars = 0;
    std::string QuestId;
    MapProgression ProgressionStatus = MapProgression::Locked;
    int Score = 0, Passed = 0;
    List<float> hpPercentage = {1, 1}; // what is left of each foe, as a fraction
    bool StartedMatch = false;
    Value ClaimedCSSDict = ValueMap();
};

// What enforcers add to one rule of scoring, as a fraction, and who they are.
struct BoostByEnforcer {
    List<Ptr<WrestlerItem>> wrestlers;
    float boost = 0;
};

class ChapterProgress_R46 {
public:
    void ParseData(const Value& record);

    bool CheckJoining() const { return Joined && LevelEntry >= -1 && FreeEntry >= 0; }
    int GetCurrentStar() const;
    const List<Ptr<EnforcerSlot>>& GetEnforcerSlots(const List<Ptr<EnforcerSlot>>& ofChapter); // with the boosts of those
    float RewardBoost() const;                                                                 // a fraction
    ValueList RewardBoostProperties() const;                                                   // as the battle server is told
    Map<std::string, BoostByEnforcer> ScoreBoostByEnforcers() const;                           // by the id of the rule

    std::string ChapterId;
    int LevelEntry = -1; // which of the chapter's entry costs was paid last
    int FreeEntry = -1;  // left
    bool Joined = false;
    bool isLegitUnlock = false; // by play
    int Best = 0;
    Map<std::string, Ptr<QuestProgress_R46>> Quests;
    List<Ptr<EnforcerSlot>> EnforcerSlots;

private:
    QuestProgress_R46& MakeQuest(const std::string& id);
};

class BookProgress_R46 {
public:
    using Chapters = Map<std::string, Ptr<ChapterProgress_R46>>;

    void ParseData(const Value& record);

    const Chapters& GetChapterByType(int difficulty) const
    {
        return m_chapters[difficulty == 1 || difficulty == 2 ? size_t(difficulty) : 0];
    }
    bool IsChapterUnlocked(int difficulty, std::string_view chapterId) const;

    std::string ID, BookID; // as its book's

private:
    std::array<Chapters, 3> m_chapters; // by difficulty
};

class NewPVEProgress_R46 {
public:
    void ParseData(const Value& list);

    Map<std::string, Ptr<BookProgress_R46>> Books;
};
