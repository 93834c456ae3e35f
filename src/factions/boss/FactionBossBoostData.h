#pragma once
#include "data/DataManager.h"

struct FactionBossBoostFlatBufferDataRaw;

// The boosts that a rank against the boss earns a faction for its feuds.
class FactionBossBoostData {
public:
    std::string ID, Icon;
    List<std::string> BoostIDs;
    void Populate(const FactionBossBoostFlatBufferDataRaw& raw);
};
class FactionBossBoostDataManager : public DataManager<FactionBossBoostData> {
    BINARY_TABLE_MANAGER(FactionBossBoostDataManager)
};
