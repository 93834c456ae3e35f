#include "items/belts/plates/RuneTemplateData.h"
#include "battle/rules/BuffData.h"
#include "engine/core/Text.h"
#include "items/belts/plates/RuneEffectData.h"
#include "items/belts/plates/RuneSetData.h"

TABLE(RuneTemplateDataManager_R41, "db_RunesTemplates.json", TableFormat::NewJson)
COLUMNS(RuneTemplateData)
{
    int type = 0;
    List<std::string> secEffectID; // "id:value"
    COLUMN("ID", ID)
    COLUMN("r1", Rarity)
    COLUMN("r2", SlotID)
    COLUMN("r3", Star)
    COLUMN("r4", m_setID)
    COLUMN("r5", Level)
    COLUMN("r6", type)
    COLUMN("r7", priEffectID)
    COLUMN("r8", secEffectID)

    Type = std::clamp(RuneType(type), RuneType::Buff, RuneType::Skill);
    for (const std::string& effect : secEffectID)
        if (const List<std::string> parts = Split(effect, ':'); parts.size() >= 2) secondaryEffects.emplace_back(parts[0], parts[1]);
}

Ptr<RuneSetData> RuneTemplateData::Set() const { return RuneSetDataManager_R39::Instance().GetData(m_setID); }

BuffList RuneTemplateData::GetPrimaryEffects() const
{
    const Ptr<BuffRuneEffectData> effect = BuffRuneEffectDataManager_R39::Instance().GetData(priEffectID);
    if (!effect) return {};
    return {New<BuffData>(effect, effect->PrimaryEffectValue(Star, Level))};
}

BuffList RuneTemplateData::GetSecondaryEffects() const
{
    BuffList buffs;
    for (const SecondEffectData& secondary : secondaryEffects)
        if (const Ptr<BuffRuneEffectData> effect = secondary.EffectData()) buffs.Add(New<BuffData>(effect, secondary.Value));
    return buffs;
}
