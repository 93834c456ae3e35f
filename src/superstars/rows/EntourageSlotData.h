#pragma once
#include "data/DataManager.h"
#include "superstars/Enums.h"

// One place in an entourage: who may stand there, and the rung at which it opens.
class EntourageSlotData {
public:
    std::string ID;
    EntourageKind EntourageType = EntourageKind::Trainer;
    int UnlockStar = 0;
    WrestlerTier UnlockTier = WrestlerTier::Bronze;
    void Populate(const Record& record);
};
class EntourageSlotDataManager : public DataManager<EntourageSlotData> {
    TABLE_MANAGER(EntourageSlotDataManager)
};

// All places of an entourage, in order. There is one set for men and one for women.
class EntourageSlotSetData {
public:
    std::string ID;
    List<std::string> entourageSlots;
    void Populate(const Record& record);
};
class EntourageSlotSetDataManager : public DataManager<EntourageSlotSetData> {
    TABLE_MANAGER(EntourageSlotSetDataManager)
};
