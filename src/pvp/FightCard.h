#pragma once
#include "campaign/ChapterData.h"
#include "engine/core/Math.h"
#include "engine/core/NotBuilt.h"

class FightCardSlotTemplateData;
class WrestlerItem;

class FightCardData {
public:
    std::string ID, EventCarouselID;
    Color PrimaryColor, SecondaryColor;
};

// A row of battles with one line-up.
class FightCard {
public:
    void Init() { NOT_BUILT(); }
    void Join(const List<std::string>& superstars) { NOT_BUILT(); }
    void BuildFightCardOpponent() { NOT_BUILT(); }
    void RefreshWrestlerList() { NOT_BUILT(); }
    int GetNextUnlockedQuestIndex() const // also the matches that are won
    {
        NOT_BUILT();
        return 0;
    }
    int64_t GetTimeRemaining() const // seconds
    {
        NOT_BUILT();
        return 0;
    }

    Ptr<ChapterData> Chapter;
    Ptr<FightCardData> Data;
    List<Ptr<FightCardSlotTemplateData>> Slots;
    List<Ptr<WrestlerItem>> Wrestlers; // the line-up; free places are empty
    int Difficulty = 0, JoinTotalTalent = 0;
    bool Joined = false;
};
