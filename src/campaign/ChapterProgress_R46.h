#pragma once
#include "campaign/MapNodeTemplateData.h"
#include "superstars/Forward.h"

class EnforcerSlot;

// The player's results in one quest of a server book.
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

// The player's results in one chapter of a server book, at one difficulty.
class ChapterProgress_R46 {
public:
    void ParseData(const Value& record);

    bool CheckJoining() const { return Joined && LevelEntry >= -1 && FreeEntry >= 0; }
    int GetCurrentStar() const;

    // The server sends only who fills each slot. This adds the boosts that the chapter gives them, which the sums below need.
    const List<Ptr<EnforcerSlot>>& GetEnforcerSlots(const List<Ptr<EnforcerSlot>>& ofChapter);
    float RewardBoost() const;                                       // a fraction
    ValueList RewardBoostProperties() const;                         // as the battle server is told
    Map<std::string, BoostByEnforcer> ScoreBoostByEnforcers() const; // by the id of the rule

    std::string ChapterId;
    int difficult = 0;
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
