#include "battle/rules/panels/RosterStipulationFilterManager_R461.h"
#include "battle/rules/BattleScoreData.h"
#include "battle/rules/BattleScoreManager.h"
#include "battle/rules/panels/BattleRuleRow.h"
#include "battle/rules/panels/StipulationFilterCategory_R461.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/roster/RosterInventoryController.h"

DESCRIBE(RosterStipulationFilterManager_R461)
{
    FIELDS(list, categoryPattern)
    HOLDS(listBattleScore)
}

using Category = StipulationFilterCategory_R461::Category;

static Category CategoryOf(BattleScoreRule rule)
{
    switch (rule) {
    case BattleScoreRule::ColorGemCreated: return Category::MakeGemMove;
    case BattleScoreRule::GemDestroyed: return Category::DestroyGemMove;
    case BattleScoreRule::UseSignatureMove: return Category::ColorMove;
    case BattleScoreRule::GemModCreated: return Category::MakeGemModifier;
    case BattleScoreRule::GemModDestroyed: return Category::DestroyGemModifier;
    default: return Category::EffectModifier;
    }
}

void RosterStipulationFilterManager_R461::Populate(const List<std::string>& ruleIDs, const Ref<RosterInventoryController>& roster)
{
    m_roster = roster;
    listBattleScore.clear();
    ClearLines(*list);
    Map<Category, List<Ptr<BattleScoreData>>> categories;
    for (const std::string& id : ruleIDs) {
        const Ptr<BattleScoreData> rule = BattleScoreDataManager::Instance().GetData(id);
        if (rule && rule->IsMeetRequirementForRosterFilter()) categories.Make(CategoryOf(rule->Rule)).Add(rule);
    }
    for (const auto& [category, rules] : categories) {
        List<std::string> labels;
        for (const Ptr<BattleScoreData>& rule : rules) labels.Add(BattleScoreManager::GetMethodTitle(*rule));
        AddLine(categoryPattern, list).Populate(category, labels, [self = Ref(this), rules](bool isOn, int which) {
            self->Choose(rules[size_t(which)], isOn);
        });
    }
}

void RosterStipulationFilterManager_R461::Choose(const Ptr<BattleScoreData>& rule, bool isOn)
{
    listBattleScore.Remove(rule);
    if (isOn) listBattleScore.Add(rule);
    if (m_roster) m_roster->SortRefreshRoster();
}

List<Ptr<WrestlerItem>> RosterStipulationFilterManager_R461::FilterListByBattleScore(List<Ptr<WrestlerItem>> wrestlers) const
{
    wrestlers.RemoveIf([&](const Ptr<WrestlerItem>& wrestler) { return !wrestler->CanTriggerBattleScoring(listBattleScore); });
    return wrestlers;
}
