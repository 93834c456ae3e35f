#include "items/RuneData.h"
#include "battle/rules/BuffData.h"
#include "core/ZQXLocalization.h"
#include "items/RuneEffectData.h"

BATCH_TABLE(9, RuneDataManager_R39, "db_SkillRunes.json", TableFormat::OldJson)
COLUMNS(RuneData)
{
    COLUMN("ID", ID)
    COLUMN("SlotID", SlotID)
    COLUMN("Name", m_name)
    COLUMN("Desc", m_description)
    COLUMN("Rarity", m_rarity)
    COLUMN("Abilities", EffectsID)
    COLUMN("RemovalCost", m_removalCost)
    COLUMN("Textures", Textures)
}

std::string RuneData::Name() const { return ZQXLocalization::Get(m_name); }
std::string RuneData::SkillRuneDescription() const { return ZQXLocalization::Get(m_description); }
std::string RuneData::SkillRuneRarity() const { return ZQXLocalization::Get(m_rarity); }

BuffList RuneData::GetBuffDatas(int level, RuneType type, std::string_view runeItemID) const
{
    BuffList buffs;
    for (const std::string& id : EffectsID) {
        if (type != RuneType::Skill) {
            if (const Ptr<BuffRuneEffectData> effect = BuffRuneEffectDataManager_R39::Instance().GetData(id))
                buffs.Add(New<BuffData>(effect, effect->PrimaryEffectValue(StarLvl(), level)));
        } else if (const Ptr<NonBuffRuneEffectData> effect = NonBuffRuneEffectDataManager_R39::Instance().GetData(id)) {
            buffs.Add(New<BuffData>(effect, 1, effect->GetConditionID("SKILL_RUNE_", runeItemID.empty() ? ID : runeItemID), Textures));
        }
    }
    return buffs;
}

TABLE(RuneSetDataManager_R39, "db_RuneSets.json", TableFormat::Csv)
COLUMNS(RuneSetData)
{
    COLUMN("ID", ID)
    COLUMN("Name", m_name)
    COLUMN("RunesRequired", Required)
    COLUMN("EffectID", EffectId)
    COLUMN("TalentBoost", TalentBoost)
    COLUMN("Texture", Texture)
    COLUMN("Icon", Icon)
}

std::string RuneSetData::Name() const { return ZQXLocalization::Get(m_name); }

Ptr<NonBuffRuneEffectData> RuneSetData::RuneSetEffectData() const
{
    const Ptr<NonBuffRuneEffectData> effect = NonBuffRuneEffectDataManager_R39::Instance().GetData(EffectId);
    return effect ? effect->CopyWithTexture(Icon) : nullptr;
}

Ptr<BuffData> RuneSetData::GetBuffData(int count) const
{
    const Ptr<NonBuffRuneEffectData> effect = RuneSetEffectData();
    return effect ? New<BuffData>(effect, count, effect->GetConditionID("RUNE_SET_", ID), "") : nullptr;
}
