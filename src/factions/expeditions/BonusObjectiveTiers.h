#pragma once
#include "core/Singleton.h"
#include "engine/core/Map.h"
#include "factions/expeditions/BonusObjectiveRequirement.h"

class BonusObjectiveIconScript;
class FactionBonusObjectivePoolData;
class FactionMissionResponseData;

// A step of a bonus objective: who counts, and how many of them it takes.
class BonusObjectiveTierRequirement {
public:
    using Superstars = BonusObjectiveRequirement::Superstars;

    void AddRequirement(const Ptr<BonusObjectiveRequirement>& requirement);
    Superstars WrestlerFilter(Superstars superstars) const;
    bool IsMeetRequire(const Superstars& superstars); // never without a check
    void SetTexture(BonusObjectiveIconScript& icon) const;
    std::string GetDescription() const;
    std::string requireTextString() const { return meetRequire ? meetRequire->requireText : ""; } // "2/3", as last tested

    List<Ptr<BonusObjectiveFilter>> filterRequire;
    Ptr<BonusObjectiveCheckMeetRequirement> meetRequire;
};

// How far superstars get. The steps tell each for itself how much it lacks.
class BonusObjectiveTierReturnInfo {
public:
    int GetTierWithContext(const FactionMissionResponseData& mission) const; // what counts for that mission

    int tier = 0; // how many of the first steps are met, one after the other
    List<Ptr<BonusObjectiveTierRequirement>> tiersRequirement;
};

// What a mission pays more for, in steps. The superstars who go along climb them in order, from "somebody comes".
class BonusObjectiveTiers {
public:
    using Superstars = BonusObjectiveRequirement::Superstars;

    explicit BonusObjectiveTiers(const FactionBonusObjectivePoolData& row);
    const Ptr<BonusObjectiveTierReturnInfo>& GetTier(const Superstars& superstars); // always the same object
    Superstars GetAutorFillWrestlers(const Superstars& pool) const;                 // who should go, for the highest step that they reach

    List<Ptr<BonusObjectiveTierRequirement>> tiers;

private:
    const Ptr<BonusObjectiveTierReturnInfo> result = New<BonusObjectiveTierReturnInfo>();
    Superstars wrestlers; // of the last question, and a number that changes with them and their talent
    int64_t wrestlersHashCode = -1;
};

// The objectives of all missions, by the id of their rows.
class FactionMissionBonusObjectiveManager : public SpindleSingleton<FactionMissionBonusObjectiveManager> {
    COMPONENT(FactionMissionBonusObjectiveManager, SpindleSingleton<FactionMissionBonusObjectiveManager>)
public:
    Ptr<BonusObjectiveTiers> GetBo(int id); // none without a row
    // How far the player's superstars of these ids get; none without a row.
    Ptr<BonusObjectiveTierReturnInfo> GetBonusObjectTier(int id, const List<std::string>& superstars);

private:
    struct Known {
        Ptr<FactionBonusObjectivePoolData> row;
        Ptr<BonusObjectiveTiers> steps;
    };
    Map<int, Known> fMBonusObjectives;
};
