/*
 * Turns gem colours, modifiers and table ids into text for players, and tells in which trigger
 * parameters a script keeps the details of a super-countdown gem. GetTargetGemName tries an id as
 * a colour, then as a modifier, and hands it to the matching name function.
 * ShouldApplyColorForSCGTurn rests on the table in GetParamDefineSCG, so a script added there is
 * known to both.
 */
#include "battle/rules/GemNames.h"
#include "battle/rules/GemColors.h"
#include "battle/rules/GemData.h"
#include "battle/rules/GemModifierData.h"
#include "core/ZQXLocalization.h"
#include "data/LocalizationData.h"
#include "engine/core/Numbers.h"
#include "engine/core/Text.h"

SCGParameters GetParamDefineSCG(std::string_view triggerScript)
{
    struct Row {
        std::string_view script;
        SCGParameters parameters;
    };
    constexpr SCGParameters plain{"TriggerMinVal2", "TriggerMinVal3", "TriggerMaxVal3", "TriggerMinVal4"};
    constexpr SCGParameters filtered{"TriggerMaxVal2", "TriggerMinVal3", "TriggerMaxVal3", "TriggerMinVal6"};
    constexpr SCGParameters area{"TriggerMinVal3", "TriggerMinVal4", "TriggerMaxVal4", "TriggerMinVal5"};
    // The values stand in the order modifier, turns, endTurn, onTurn: "ChooseAreaAndModify" has
    // its turns in TriggerMinVal4, "ChooseRowAndModify" in TriggerMinVal3.
    static constexpr Row rows[] = {
        {"ModifyRandomGems", {"TriggerMinVal2", "TriggerMinVal3", "TriggerMaxVal3", "TriggerMinVal6"}},
        {"ModifyRandomGemsByColor", filtered},
        {"ModifyRandomGemsByModifier", filtered},
        {"ChooseGemsAndModify", plain},
        {"ChooseRowAndModify", plain},
        {"ChooseColumnAndModify", plain},
        {"ModifyAllGemsOfColor", plain},
        {"ModifyAllGemsByModifier", plain},
        {"ModifyRowIndex", plain},
        {"ModifyColumnIndex", plain},
        {"ModifyBottomRows", plain},
        {"ChooseGemsByColorAndModify", plain},
        {"ChooseAreaAndModify", area},
        {"ModifyRandomArea", area},
    };
    for (const Row& row : rows)
        if (row.script == triggerScript) return row.parameters;
    return {};
}

bool ShouldApplyColorForSCGTurn(std::string_view triggerScript, int slot, std::string& token)
{
    const std::string_view turns = GetParamDefineSCG(triggerScript).turns;
    // Only the final digit is compared: for "ModifyRowIndex" slot 3 fits "TriggerMinVal3" and
    // token becomes "<TriggerMinVal3>". An unknown script has empty turns, which end with no
    // number, so token stays untouched.
    if (!turns.ends_with(std::to_string(slot))) return false;
    token = "<" + std::string(turns) + ">";
    return true;
}

std::string GetGemName(GemType type)
{
    if (type == GemType::Loot) return ZQXLocalization::Get("!!GEM_LOOT");
    if (type == GemType::Rainbow) return ZQXLocalization::Get("!!GEM_WILDCARD");
    const GemColors& colors = ColorsOf(type);
    if (colors.nameKey.empty()) return {};
    return "<color=#" + std::string(colors.digits) + ">" + ZQXLocalization::Get(colors.nameKey) + "</color>";
}
std::string GetModGemName(GemModifier modifier)
{
    Ptr<GemModifierData> row = GemModifierDataManager::Instance().GetData(NameOf(modifier));
    return row ? row->R26DisplayName() : std::string();
}
std::string GetTargetGemName(std::string_view id)
{
    // The colour goes first, so "None", a name in both enums, counts as a gem type.
    if (std::optional<GemType> type = Parse<GemType>(id)) return GetGemName(*type);
    std::optional<GemModifier> modifier = Parse<GemModifier>(id);
    return modifier ? GetModGemName(*modifier) : std::string();
}

std::array<int, 4> GetRestrictedRandomValues(std::string_view text)
{
    // Places that the text leaves out stay 0, and parts after the fourth are ignored: "2,1" gives
    // 2, 1, 0, 0.
    std::array<int, 4> values{};
    const List<std::string> parts = Split(text, ',');
    for (size_t i = 0; i < parts.size() && i < values.size(); ++i) TryParseNumber(parts[i], values[i]);
    return values;
}

std::string GetShortGemName(const std::string& key)
{
    LocalizationDataManager& texts = LocalizationDataManager::Instance();
    const Ptr<const LocalizationData> text = texts.GetData(key);
    std::string id(text ? text->ID : std::string_view(key));
    // Inserting at position 2 would throw on a shorter id.
    if (id.size() < 2) return ZQXLocalization::Get(key);
    const std::string shortKey = texts.GetKeyFromID(id.insert(2, "R26_"));
    const std::string name = ZQXLocalization::Get(shortKey);
    // Getting the key itself back is taken to mean that the short form has no text.
    return name == shortKey ? ZQXLocalization::Get(key) : name;
}
