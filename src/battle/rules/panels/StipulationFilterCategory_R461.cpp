#include "battle/rules/panels/StipulationFilterCategory_R461.h"
#include "battle/rules/GemNames.h"
#include "battle/rules/panels/BattleRuleRow.h"
#include "core/ZQXLocalization.h"
#include "engine/core/Text.h"
#include "engine/ui/Text.h"
#include "engine/ui/Toggle.h"

DESCRIBE(StipulationFilterCategory_R461) { FIELDS(titleText, list, togglePattern) }

void StipulationFilterCategory_R461::Populate(Category category, const List<std::string>& labels, Callback<bool, int> switched)
{
    titleText->SetText(ZQXLocalization::Get("!!FILTER_CATEGORY_" + ToUpper(NameOf(category))));
    ClearLines(*list);
    for (int i = 0; i < labels.Count(); ++i) {
        Toggle& toggle = AddLine(togglePattern, list);
        toggle.GetComponentBelow<Text>(Inactive::Include)->SetText(labels[size_t(i)]);
        toggle.changed += [switched, i](bool isOn) { switched(isOn, i); };
    }
}

static std::string LabelOf(const BossAttributeFilterInfo& filter)
{
    using Type = BossAttributeFilterInfo::FilterType;
    const GemType color = filter.gemType != GemType::None ? filter.gemType : filter.moveColor;
    std::string name = ZQXLocalization::Get("!!R46_GEM_ALL");
    if (filter.filterType == Type::Bleed) name = ZQXLocalization::Get("!!R46_ATTRIBUTES_BLEEDDMG");
    else if (filter.filterType == Type::Submission) name = ZQXLocalization::Get("!!R46_ATTRIBUTES_SUBMISSIONDMG");
    else if (filter.gemModifier != GemModifier::None) name = GetModGemName(filter.gemModifier);
    else if (color != GemType::None && color != GemType::Rainbow) name = GetGemName(color);
    return name + " " + filter.boostValueStr;
}

void StipulationFilterCategory_R461::PopulateBossFilterCategory(
    Category category, const List<BossAttributeFilterInfo>& filters, Callback<bool, const BossAttributeFilterInfo&> switched)
{
    List<std::string> labels;
    for (const BossAttributeFilterInfo& filter : filters) labels.Add(LabelOf(filter));
    Populate(category, labels, [filters, switched](bool isOn, int which) { switched(isOn, filters[size_t(which)]); });
}
