/*
 * Fills BossData rows from the boss table db_Boss.bin: Populate copies the raw columns A0 to A10
 * into named fields, while ID is not set there but named in the macro.
 */
#include "factions/boss/BossData.h"

#include "data/FlatTable.h"
#include "data/tables/Boss_generated.h"

FLAT_TABLE(0, BossDataManager, "db_Boss.bin", BossFlatBuffer, ID)

void BossData::Populate(const BossFlatBufferDataRaw& raw)
{
    SSID = View(raw.A0());
    Diff = raw.A1();
    HP = raw.A2();
    Abilities = ListOf(raw.A3());
    AbilitiesTurn = ListOf(raw.A4());
    MoveNumbers = ListOf(raw.A5());
    LoopPoint = raw.A6();
    EveryTurnAbilities = ListOf(raw.A7());
    Attributes = ListOf(raw.A8());
    Rewards = ListOf(raw.A9());
    SkinViualID = View(raw.A10());
}
