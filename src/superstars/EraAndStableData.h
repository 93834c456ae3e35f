#pragma once
#include "data/DataManager.h"

struct EraAndStableGroupFlatBufferDataRaw;

// An era, stable, class, tier or rarity to which superstars belong. The id's beginning tells which.
class EraAndStableData : public FlatRow<EraAndStableGroupFlatBufferDataRaw> {};

class EraAndStableDataManager : public DataManager<EraAndStableData> {
    BINARY_TABLE_MANAGER(EraAndStableDataManager)
};
