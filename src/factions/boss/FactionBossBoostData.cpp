#include "factions/boss/FactionBossBoostData.h"

#include "data/FlatTable.h"
#include "data/tables/FactionBossBoost_generated.h"

FLAT_TABLE(0, FactionBossBoostDataManager, "db_FactionBossBoost.bin", FactionBossBoostFlatBuffer, ID)

void FactionBossBoostData::Populate(const FactionBossBoostFlatBufferDataRaw& raw)
{
    BoostIDs = ListOf(raw.A0());
    Icon = View(raw.A1());
}
