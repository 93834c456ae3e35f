#pragma once
#include "data/DataManager.h"
#include "engine/core/DateTime.h"
#include "factions/invasion/InvasionEnums.h"

// One invasion of the schedule: teams prepare, are matched, fight, and it is over.
class InvasionDetailData {
public:
    InvasionPhase currentPhase() const; // by the server's clock

    std::string ID, InvasionTemplateID, Name;
    std::string invasionID; // as the server calls it: with the day on which it begins
    DateTime timePreparationStart, timePreparationEnd, timeBattleStart, timeBattleEnd;
    DateTime timeToNext; // when the next one begins, as GetCurrentInvasion has found; not set: none
    void Populate(const Record& record);
};

class InvasionDetailDataManager_r28 : public DataManager<InvasionDetailData> {
    TABLE_MANAGER(InvasionDetailDataManager_r28)
public:
    // The one that runs, else the last one before now, else the first. None only without any rows.
    Ptr<InvasionDetailData> GetCurrentInvasion();
    Ptr<InvasionDetailData> GetPreviousInvasion(const Ptr<InvasionDetailData>& invasion); // the first has none before it: itself
    Ptr<InvasionDetailData> GetNearestInvasion() const;                                   // begins now or later; may be none
    Ptr<InvasionDetailData> GetCurrentActiveInvasion() const;                             // may be none, as the next
    Ptr<InvasionDetailData> GetUpcomingInvasion() const;

    // Which ones the player has looked at; each is remembered until its end, in Unix seconds.
    static void SaveViewedInvasion(const std::string& invasionId, uint32_t endTime);
    static bool DidViewThisInvasion(const std::string& invasionId);
};

// Many invasions make a season, in which factions climb.
class InvasionSeasonData {
public:
    SeasonState currentState() const;

    std::string ID, Name;
    DateTime Start, End;
    DateTime timeToNext; // when the next one begins
    void Populate(const Record& record);
};

class InvasionSeasonDataManager_r28 : public DataManager<InvasionSeasonData> {
    TABLE_MANAGER(InvasionSeasonDataManager_r28)
public:
    Ptr<InvasionSeasonData> GetCurrentSeason(); // an empty one after the last
};
