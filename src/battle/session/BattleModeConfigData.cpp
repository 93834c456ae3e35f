#include "battle/session/BattleModeConfigData.h"
#include "data/FlatTable.h"
#include "data/tables/BattleModeConfig_generated.h"

FLAT_TABLE(0, BattleModeConfigDataManager_R58, "db_BattleModeConfig.bin", BattleModeConfigFlatBuffer, ID)

void BattleModeConfigData::Populate(const BattleModeConfigFlatBufferDataRaw& raw)
{
    autoPlayAiLevel = raw.A0();
    speedUpLimit = raw.B0();
    captchaBattleThreshold = raw.C0();
    timeResetVerifyCaptcha = raw.C1();
}

Ptr<BattleModeConfigData> BattleModeConfigDataManager_R58::GetBattleModeConfig(BattleModeSpecific mode) const
{
    return Find([&](const BattleModeConfigData& row) { return Parse<BattleModeSpecific>(row.ID, EnumText::OrDigits) == mode; });
}
