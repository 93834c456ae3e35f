#pragma once
#include "engine/core/List.h"
#include "engine/core/NotBuilt.h"
#include "engine/core/Ptr.h"

#include <string>

// Chapters and quests of the books that the server describes itself.
class Quest_R46 {
public:
    std::string QuestID;
    int MaxScore = 0;
    int MaxRewardWin = 0;  // of the book's currency, at that score
    List<std::string> OTR; // rewards: "HardCurrency:10"
};

class Chapter_R46 {
public:
    std::string ChapterID;
    bool ActiveScoring = false, IsHealthReward = false;
    List<std::string> ScoringRules; // ids, those with the most points first
    List<float> ScoringStar;        // fractions of a quest's MaxScore
    Ptr<class Book_R46> book;
    List<Ptr<Quest_R46>> Quests;

    static Ptr<Chapter_R46> Find(std::string_view id, int difficulty)
    {
        NOT_BUILT();
        return nullptr;
    }
    Ptr<Quest_R46> FindQuest(std::string_view id) const
    {
        return Quests.Find([&](const Ptr<Quest_R46>& quest) { return quest->QuestID == id; });
    }
    std::string BookRewardCurrency() const // what battles of its book pay in; may be empty
    {
        NOT_BUILT();
        return {};
    }
};
