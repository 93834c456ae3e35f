#pragma once
#include "data/DataManager.h"

class RuneItem_R39;

// The talent that runes with so many stars add in one slot.
class RuneTalentBoostData {
public:
    std::string ID; // the slot, "_" and the stars
    std::string SlotID;
    int Star = 0;
    List<int> TalentBoost; // by level, from 1
    void Populate(const Record& record);
};

class RuneTalentBoostDataManager_R39 : public DataManager<RuneTalentBoostData> {
    TABLE_MANAGER(RuneTalentBoostDataManager_R39)
public:
    // Both answer 0 without a row. For a level that the row lacks, the first answers 0 and the second as for level 1.
    int GetTalentBoost(const RuneItem_R39& rune);
    int GetTalentBoost(std::string_view slotID, int level, int star) const;
};
