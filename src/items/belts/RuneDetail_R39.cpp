#include "items/belts/RuneDetail_R39.h"

#include "battle/rules/BuffData.h"
#include "core/EngineUtils.h"
#include "core/OptionalFields.h"
#include "core/ZQXLocalization.h"
#include "engine/core/Format.h"
#include "engine/core/Text.h"
#include "engine/ui/Text.h"
#include "items/belts/RuneEffectData.h"
#include "items/belts/RuneItem_R39.h"
#include "items/belts/RuneSetData.h"
#include "ui/stack/ScreenInfo.h"
#include "ui/TemplateParts.h"

DESCRIBE(RuneEffectTile_R39)
{
    TEMPLATE("Prefabs/Runes/Effect");
    FIELDS(valEffectName, valEffect)
}
DESCRIBE(RuneDetail_R39)
{
    TEMPLATE("Prefabs/Runes/Detail");
    FIELDS(runeName, listEffect, textSetEffect)
    OPTIONAL_FIELDS(runeTile, removeCostValue)
}

DESCRIBE(BufflistDetailsBuffruneToolTip)
{
    TEMPLATE("Prefabs/Tooltip/Rune");
    FIELDS(RuneDetail)
}

// The game's own colour stands for the primary effect alone.
static std::string WithoutColors(std::string text)
{
    text = ReplaceAll(text, "</color>", "");
    for (size_t from; (from = text.find("<color=")) != text.npos;) {
        const size_t end = text.find('>', from);
        if (end == text.npos) break;
        text.erase(from, end + 1 - from);
    }
    return text;
}

void RuneEffectTile_R39::Populate(const std::string& name, const std::string& value)
{
    Write(valEffectName, name);
    Write(valEffect, value);
    Switch(valEffect, !value.empty());
}

List<std::pair<std::string, std::string>> RuneDetail_R39::DescribeEffects(const RuneItem_R39& rune) const
{
    List<std::pair<std::string, std::string>> lines;
    if (rune.Type == RuneType::Skill) {
        for (const Ptr<BuffData>& buff : rune.data->GetBuffDatas(0, RuneType::Skill, rune.ID)) lines.Add({buff->Desc, ""});
        return lines;
    }
    if (const Ptr<BuffRuneEffectData> effect = rune.data->PrimaryEffect())
        lines.Add({effect->Name(), effect->ValueText(rune.PrimaryEffectValue(rune.Level))});
    for (const SecondEffectData& extra : rune.data->SecondEffects())
        if (const Ptr<BuffRuneEffectData> effect = extra.EffectData())
            lines.Add({WithoutColors(effect->Name()), effect->ValueText(extra.Value)});
    return lines;
}

void RuneDetail_R39::Populate(const Ptr<RuneItem_R39>& rune, RuneTileMode mode)
{
    if (!rune || !rune->data) return;
    if (runeTile) runeTile->Populate(rune, nullptr, "", mode);
    const std::string rarity = rune->Type == RuneType::Skill ? rune->data->SkillRuneRarity() : ""; // a plate's name tells it
    Write(runeName, rarity.empty() ? rune->data->Name() : Format("{0} ({1})", rune->data->Name(), rarity));
    const List<std::pair<std::string, std::string>> lines = DescribeEffects(*rune);
    for (size_t i = 0; i < listEffect.size(); ++i) {
        Switch(listEffect[i], i < lines.size());
        if (i < lines.size()) listEffect[i]->Populate(lines[i].first, lines[i].second);
    }
    const Ptr<RuneSetData> set = rune->data->SetData();
    Switch(textSetEffect, bool(set));
    if (set) Write(textSetEffect, set->Describe());
    Switch(removeCostValue, rune->Type == RuneType::Skill);
    Write(removeCostValue, EngineUtils::FormatTruncateLargeNum(rune->data->RemovalCost()));
}

void BufflistDetailsBuffruneToolTip::Populate(Ptr<ScreenInfo> info) { RuneDetail->Populate(info->Get<Ptr<RuneItem_R39>>("buffRune")); }
