#pragma once
#include "data/DataManager.h"

// A level of factions: what it takes to reach it, and what it opens.
class FactionPerkDataItem {
public:
    struct Unlock {
        std::string Item; // a role
        int Count = 0;
    };
    void Populate(const Record& record);

    std::string ID; // the level as a number
    std::string Description, Unlocks;
    List<Unlock> UnlockDataEntries;
    int Exp = 0;                 // from the level before
    List<std::string> RewardIDs; // of merchandise that it adds to the faction's store
    List<int> RewardQuantities;  // of each
};

class FactionPerksDataManager : public DataManager<FactionPerkDataItem> {
    TABLE_MANAGER(FactionPerksDataManager)
public:
    Ptr<FactionPerkDataItem> GetPerkByLevel(int level) const;     // none behind the last
    int GetFactionLevelFromExp(int exp);                          // of all that the faction has ever earned; 0 without levels
    int GetFactionExpMax();                                       // that leads to the last level
    static std::string GetFactionExpStrings(int exp, int toNext); // "40 / 100", or that it is the last level
    static float GetFactionExpPercent(int exp, int toNext);       // of the way; 1 at the last level
    const Map<std::string, int>* GetPerksForLevel(int level);     // how many of each role are open by then; none without levels
    bool HasRoleAtLevel(std::string_view role, int level);

    int LevelMax = 0;
    List<int> ExpTableToNext, ExpTableAccumurate; // of each level from the one before, and from the first
    List<Map<std::string, int>> AccumulatedPerks;

protected:
    void Clear() override;

private:
    void Init();
};
