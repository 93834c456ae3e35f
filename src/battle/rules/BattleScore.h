#pragma once
#include "engine/core/Map.h"
#include "engine/core/Ptr.h"
#include "superstars/Forward.h"

class BattleScoreData;
class ChapterProgress_R46;
class Chapter_R46;
class Quest_R46;

// One rule of a scoring battle, and what it has brought so far.
class BattleScoreItem {
public:
    BattleScoreItem(Ptr<BattleScoreData> row, float boost, List<Ptr<WrestlerItem>> enforcers);

    Ptr<BattleScoreData> Form;
    float BoostVal = 0;                // a fraction
    List<Ptr<WrestlerItem>> wrestlers; // the enforcers who give it
    int Count = 0;

    int Score() const; // for one, with the boost
    int TotalPoint() const;
    int TotalPointNoBoost() const;
};

// The tally of a battle that is won by points.
class BattleScore {
public:
    // Without progress there are no enforcers and no best score.
    BattleScore(const Chapter_R46& chapter, const Quest_R46& quest, Ptr<ChapterProgress_R46> progress);

    Map<std::string, Ptr<BattleScoreItem>> BattleScoreDict; // the chapter's rules, then the universal ones
    bool isActiveScoringRule = false;
    int maxScore = 0;
    int maxCurrencyWin = 0;           // at that score
    float enforcerRewardBoostVal = 0; // a fraction
    int lastBestScore = 0;
    Ptr<ChapterProgress_R46> newChapterProgress;

    void ApplyScore_R50(std::string_view methodID, int count); // of other methods nothing
    int TotalPointWithoutMentorBonus() const;
    int TotalPoint() const;
};
