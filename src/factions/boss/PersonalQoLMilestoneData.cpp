#include "factions/boss/PersonalQoLMilestoneData.h"

#include "data/FlatTable.h"
#include "data/tables/FactionQoLMilestone_generated.h"
#include "data/tables/PersonalQoLMilestone_generated.h"

FLAT_TABLE(0, PersonalQoLMilestoneDataManager, "db_PersonalQoLMilestone.bin", PersonalQoLMilestoneFlatBuffer, ID)
FLAT_TABLE(0, FactionQoLMilestoneDataManager, "db_FactionQoLMilestone.bin", FactionQoLMilestoneFlatBuffer, ID)

void PersonalQoLMilestoneData::Populate(const PersonalQoLMilestoneFlatBufferDataRaw& raw)
{
    Conditions = ListOf(raw.A0());
    MilestonePoint = ListOf(raw.A1());
}

void FactionQoLMilestoneData::Populate(const FactionQoLMilestoneFlatBufferDataRaw& raw)
{
    MinTier = raw.A0();
    MaxTier = raw.A1();
    MilestonePoint = ListOf(raw.A2());
    MilestoneRewards = ListOf(raw.A3());
}
