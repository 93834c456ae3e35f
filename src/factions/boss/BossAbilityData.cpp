#include "factions/boss/BossAbilityData.h"
#include "data/FlatTable.h"
#include "data/tables/BossAbility_generated.h"
#include "data/tables/BossAbilityTriggerScript_generated.h"

FLAT_TABLE(0, BossAbilityDataManager, "db_BossAbility.bin", BossAbilityFlatBuffer, ID)
FLAT_TABLE(0, BossTriggerScriptDataManager, "db_BossAbilityTriggerScript.bin", BossAbilityTriggerScriptFlatBuffer, ID)

void BossTriggerScriptData::Populate(const BossAbilityTriggerScriptFlatBufferDataRaw& raw)
{
    ScriptType = Parse(View(raw.A0()), BossScriptType::None);
    BMKey = View(raw.G1());
}

void BossAbilityData::Populate(const BossAbilityFlatBufferDataRaw& raw)
{
    Name = View(raw.A0());
    Icon = "UI/R53/Icon/Move/" + std::string(View(raw.A2()));
    NormalAnimation = View(raw.B0());
    FinisherAnimation = View(raw.B1());
    m_scriptID = View(raw.C0());
}

Ptr<BossTriggerScriptData> BossAbilityData::bossScript() const { return BossTriggerScriptDataManager::Instance().GetData(m_scriptID); }
