/*
 * Loads the rows that cap the buffs of one effect, and builds the ids by which they are looked up.
 * An id joins the effect's name, a target and, for a debuff, the kind of value, so a row is found
 * only if its ID column is spelt the same way. With these ids, caps are also written as texts into
 * a wrestler's effectCapDesDic.
 */
#include "battle/rules/BuffEffectCapData.h"
#include "battle/rules/BuffData.h"
#include "core/ZQXLocalization.h"
#include "engine/core/Text.h"
#include "superstars/model/WrestlerItem.h"
#include "ui/text/Fraction.h"

TABLE(BuffEffectCapDataManager, "db_BuffEffectCap.json", TableFormat::OldJson)
COLUMNS(BuffEffectCapData)
{
    COLUMN("ID", ID)
    COLUMN("BuffEffectType", BuffEffectType)
    COLUMN("CapType", CapType, BuffParamType::Absolute)
    COLUMN("CapValue", CapValue)
    COLUMN("Description", Description)
}
// CapValue goes in as the table has it, whereas Limit() divides a Percent cap by 100: 50 stays 50
// here and is 0.5 there.
std::string BuffEffectCapData::FullDescription() const { return ZQXLocalization::FillTag(Description, "<val>", Fraction(CapValue)); }

std::string BuffEffectCapDataManager::GetTarget(const BuffData& buff)
{
    if (buff.ModGemType != GemModifier::None) return NameOf(buff.ModGemType);
    if (buff.Move != AbilityType::None) return NameOf(buff.Move);
    return NameOf(buff.Gem);
}
std::string BuffEffectCapDataManager::GetBuffId(BuffEffectType effect, std::string_view target)
{
    return NameOf(effect) + "_" + std::string(target) + "_Buff";
}
std::string BuffEffectCapDataManager::GetDebuffId(BuffEffectType effect, std::string_view target, BuffParamType type)
{
    return NameOf(effect) + "_" + std::string(target) + "_" + NameOf(type) + "_Debuff";
}
Ptr<BuffEffectCapData> BuffEffectCapDataManager::GetStartChargeCapData() { return GetData(GetBuffId(BuffEffectType::StartCharge, "None")); }
float BuffEffectCapDataManager::GetStartChargeCapValue()
{
    Ptr<BuffEffectCapData> row = GetStartChargeCapData();
    return row ? row->CapValue : 100;
}
void BuffEffectCapDataManager::SetBuffRainbowAndNoneCap(WrestlerItem& wrestler, std::string_view id)
{
    const Ptr<BuffEffectCapData> known = GetData(id);
    if (!known) return;
    const BuffEffectType effect = known->BuffEffectType;
    const std::string rainbow = GetBuffId(effect, "Rainbow"), none = GetBuffId(effect, "None");
    const Ptr<BuffEffectCapData> row = GetData(rainbow);
    Map<std::string, std::string>& reached = wrestler.effectCapDesDic;
    bool another = false;
    // A key counts if it contains the effect's name anywhere. The Rainbow entry itself doesn't
    // count, the None entry does.
    for (const auto& [other, description] : reached) another |= other != rainbow && other.find(NameOf(effect)) != other.npos;
    if (!row || !another) return;
    // Both entries take the text of the Rainbow row; one that is already there is kept.
    for (const std::string& cap : {rainbow, none})
        if (!reached.Contains(cap)) reached.Set(cap, row->FullDescription());
}
