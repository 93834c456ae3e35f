#include "items/belts/plates/RuneData.h"
#include "battle/rules/BuffData.h"
#include "core/ZQXLocalization.h"
#include "engine/core/Text.h"
#include "items/belts/BeltSlotData.h"
#include "items/belts/plates/BuffRuneData_R41.h"
#include "items/belts/plates/RuneEffectData.h"

BATCH_TABLE(9, RuneDataManager_R39, "db_SkillRunes.json", TableFormat::OldJson)
COLUMNS(RuneData)
{
    COLUMN("ID", ID)
    COLUMN("SlotID", SlotID)
    COLUMN("Name", mName)
    COLUMN("Desc", mSkillRuneDescription)
    COLUMN("Rarity", mSkillRuneRarity)
    COLUMN("Abilities", EffectsID)
    COLUMN("RemovalCost", mRemovalCost)
    COLUMN("Textures", Textures)
}

Ptr<RuneData> RuneData::CreateBuffRune(const Value& record, std::string_view generatorID)
{
    return New<BuffRuneData_R41>(record, generatorID);
}
Ptr<RuneData> RuneData::CreateBuffRune(const RuneTemplateData& row) { return New<BuffRuneData_R41>(row); }

std::string RuneData::Name() const { return ZQXLocalization::Get(mName); }
std::string RuneData::SkillRuneDescription() const { return ZQXLocalization::Get(mSkillRuneDescription); }
std::string RuneData::SkillRuneRarity() const { return ZQXLocalization::Get(mSkillRuneRarity); }
Ptr<BeltSlotData> RuneData::SlotData() const { return BeltSlotDataManager_R39::Instance().GetData(SlotID); }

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
    if (type == RuneType::Skill || !PrimaryEffect()) return buffs;
    for (const SecondEffectData& extra : SecondEffects())
        if (const Ptr<BuffRuneEffectData> effect = extra.EffectData()) buffs.Add(New<BuffData>(effect, extra.Value));
    return buffs;
}

List<std::string> RuneData::ParseSecondEffectsToList() const
{
    List<std::string> texts;
    for (const SecondEffectData& effect : SecondEffects()) texts.Add(effect.ToString());
    return texts;
}

List<SecondEffectData> RuneData::PopulateSecondaryEffects(const List<std::string>& texts)
{
    List<SecondEffectData> effects;
    for (const std::string& text : texts)
        if (const List<std::string> parts = Split(text, ':'); parts.size() >= 3) effects.emplace_back(parts);
    return effects;
}
