#pragma once
#include "campaign/ChapterData.h"
#include "engine/core/NotBuilt.h"
#include "pvp/FightCardData.h"

class FightCardRewardsData;
class FightCardSlotTemplateData;
class WrestlerItem;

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
    bool CheckAllWrestlersInjured() const // of the line-up
    {
        NOT_BUILT();
        return false;
    }
    Ptr<FightCardRewardsData> GetRewardTier() const;              // for the talent of the line-up; may be none
    std::string GetRewardOfQuest(std::string_view questID) const; // "HardCurrency:10"; empty when the tier has none for it

    Ptr<ChapterData> Chapter;
    Ptr<FightCardData> Data;
    List<Ptr<FightCardRewardsData>> Rewards;
    List<Ptr<FightCardSlotTemplateData>> Slots;
    List<Ptr<WrestlerItem>> Wrestlers; // the line-up; free places are empty
    std::string TransactionID;         // of joining it
    int Difficulty = 0;
    int LockedTotalTalent = 0; // of the line-up when it joined; 0 before
    bool Joined = false;
};
