#include "items/belts/plates/RuneSetData.h"
#include "battle/rules/BuffData.h"
#include "core/ZQXLocalization.h"
#include "items/belts/plates/RuneEffectData.h"

TABLE(RuneSetDataManager_R39, "db_RuneSets.json", TableFormat::Csv)
COLUMNS(RuneSetData)
{
    COLUMN("ID", ID)
    COLUMN("Name", mName)
    COLUMN("RunesRequired", Required)
    COLUMN("EffectID", EffectId)
    COLUMN("TalentBoost", TalentBoost)
    COLUMN("Texture", Texture)
    COLUMN("Icon", Icon)
}

std::string RuneSetData::Name() const { return ZQXLocalization::Get(mName); }

Ptr<NonBuffRuneEffectData> RuneSetData::RuneSetEffectData() const
{
    const Ptr<NonBuffRuneEffectData> effect = m_effect ? nullptr : NonBuffRuneEffectDataManager_R39::Instance().GetData(EffectId);
    if (effect) m_effect = effect->CopyWithTexture(Icon);
    return m_effect;
}

Ptr<BuffData> RuneSetData::GetBuffData(int count) const
{
    const Ptr<NonBuffRuneEffectData> effect = RuneSetEffectData();
    return effect ? New<BuffData>(effect, count, effect->GetConditionID("RUNE_SET_", ID), "") : nullptr;
}

std::string RuneSetData::Describe() const
{
    const Ptr<NonBuffRuneEffectData> effect = RuneSetEffectData();
    return ZQXLocalization::Fill("!!R39_RUNE_REQUIRE_FOR_SET_BONUS", Required) + (effect ? " " + effect->GetDesc(1) : "");
}
