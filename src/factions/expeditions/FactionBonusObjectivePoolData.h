#pragma once
#include "factions/expeditions/FactionMissionsData.h"

// One tier of a bonus objective: what its superstars have to be, and what it then brings.
class BonusObjectiveTierData {
public:
    struct Requirement {
        std::string require, value;
    };

    // "NOREQ:T500:3": three with 500 talent. "Era_X:L20:2": two of that era at level 20. "TT:25000": so much talent together.
    BonusObjectiveTierData(std::string_view requirement, int tier, std::string_view row);
    bool IsLock() const;                 // the faction's own tier is too low
    std::optional<int> UnlockAt() const; // the faction level that opens it; none when no level does
    std::string UnlockText() const;      // "Opens at faction level 3"

    List<Requirement> listRequirement; // in the order in which they are tested
    std::string RewardValue, Description;
    int RewardType = 0;
    int Tier = 1;
    int GenderRequirement = 2;
    bool IsRequiredSS = false; // a certain superstar, era or class
};

// What a mission pays more for.
class FactionBonusObjectivePoolData {
public:
    void Populate(const Record& record);

    std::string ID, MissionType, gate;
    FactionMissionsData::MissionRarityType MissionRariry = FactionMissionsData::MissionRarityType::Common;
    int RequireFactionLevel = 0;
    int RewardType = 0;                    // 0: the faction's currency; else the restock of its store with that id
    List<int> gr;                          // genders, by tier
    List<BonusObjectiveTierData> TierData; // the first only asks to join
};

class FactionBonusObjectivePoolDataManager : public DataManager<FactionBonusObjectivePoolData> {
    TABLE_MANAGER(FactionBonusObjectivePoolDataManager)
public:
    List<Ptr<FactionBonusObjectivePoolData>> GetTutorialBonusObjective() const;
};
