#include "factions/boss/RosterBossAttributeFilter_R53.h"

#include "battle/rules/BoostData.h"
#include "battle/rules/BuffData.h"
#include "battle/rules/panels/BattleRuleRow.h"
#include "battle/rules/panels/StipulationFilterCategory_R461.h"
#include "factions/boss/BossItem.h"
#include "factions/boss/PlayerBoostData.h"
#include "factions/boss/ScoutBoostItem.h"
#include "superstars/roster/RosterInventoryController.h"

DESCRIBE(RosterBossAttributeFilter_R53)
{
    FIELDS(list, rowPattern, categoryPattern)
    HOLDS(activeFilterList)
}

using Filter = BossAttributeFilterInfo;
using Type = Filter::FilterType;
using Category = Filter::Category;

// What a boost rewards, by its effect.
enum class Rewards { GemsBroken, GemsMade, Gems, MovesByCost, MovesOfColor, Gem, GemMade, Bleeding, Submissions, Finishers, Healing };

static constexpr struct {
    std::string_view effect;
    Rewards rewards;
    GemModifier modifier = GemModifier::None;
} kEffects[] = {
    {"Move_Destroy_Perc", Rewards::GemsBroken},
    {"Move_Destroy_Abs", Rewards::GemsBroken},
    {"Move_Destroy_Rnd_Perc", Rewards::GemsBroken},
    {"Move_Destroy_Rnd_Abs", Rewards::GemsBroken},
    {"Move_Generate_Abs", Rewards::GemsMade},
    {"Move_Generate_Perc", Rewards::GemsMade},
    {"MoveGenerate_Self_Abs", Rewards::GemsMade},
    {"MoveGenerate_Self_Perc", Rewards::GemsMade},
    {"Gem_Dmg_Perc", Rewards::Gems},
    {"Move_Cost_Red_Abs", Rewards::MovesByCost},
    {"Move_Charge_Abs", Rewards::MovesOfColor},
    {"Move_StartCharge_Abs", Rewards::MovesOfColor},
    {"Move_Dmg_Perc", Rewards::MovesOfColor},
    {"Move_Suppression_Abs", Rewards::MovesOfColor},
    {"ModGem_Effect_Multi_Abs", Rewards::Gem, GemModifier::Multiplier},
    {"ModGem_Effect_Multi_Perc", Rewards::Gem, GemModifier::Multiplier},
    {"ModGem_Effect_Multiplier_Perc", Rewards::Gem, GemModifier::Multiplier},
    {"ModGem_Effect_Heal_Abs", Rewards::Gem, GemModifier::Heal},
    {"ModGem_Effect_Heal_Perc", Rewards::Gem, GemModifier::Heal},
    {"ModGem_Effect_Strike_Abs", Rewards::GemMade, GemModifier::Strike},
    {"ModGem_Effect_Strike_Perc", Rewards::GemMade, GemModifier::Strike},
    {"ModGem_Effect_HealthSteal_Perc", Rewards::GemMade, GemModifier::HealthSteal},
    {"Move_Bleed_Perc", Rewards::Bleeding},
    {"Move_Submission_Dmg_Perc", Rewards::Submissions},
    {"Move_Bonus_Dmg_Fshr_Abs", Rewards::Finishers},
    {"Move_Bonus_Dmg_Fshr_Perc", Rewards::Finishers},
    {"Move_Heal_Perc", Rewards::Healing},
};

static void AddToggles(RosterBossAttributeFilter_R53::Toggles& toggles, const BoostData& boost, const std::string& value)
{
    const auto* effect = std::find_if(std::begin(kEffects), std::end(kEffects), [&](const auto& one) { return one.effect == boost.Buff; });
    if (effect == std::end(kEffects)) return;
    const std::optional<GemType> named = Parse<GemType>(boost.BoostResultValue2);
    const GemType color = named.value_or(GemType::None);
    const GemModifier modifier = effect->modifier != GemModifier::None ? effect->modifier
                                 : named                               ? GemModifier::None
                                         : Parse<GemModifier>(boost.BoostResultValue2).value_or(GemModifier::None);
    const bool isAnyGem = boost.BoostResultValue2 == "Allgemtypes";

    const auto add = [&](Category category, Filter toggle) {
        toggle.boostValueStr = value;
        toggles.Make(category).Add(toggle);
    };
    const auto addGems = [&](bool broken, bool made) {
        if (named && broken) add(Category::DestroyGemMove, {.filterType = Type::BreakGemColor, .gemType = color});
        if (named && made) add(Category::MakeGemMove, {.filterType = Type::GenerateGemColor, .gemType = color});
        if (modifier == GemModifier::None) return;
        if (broken) add(Category::DestroyGemModifier, {.filterType = Type::BreakGemModifier, .gemModifier = modifier});
        if (made) add(Category::MakeGemModifier, {.filterType = Type::GenerateGemModifier, .gemModifier = modifier});
    };
    switch (effect->rewards) {
    case Rewards::GemsBroken: return addGems(true, false);
    case Rewards::GemsMade:
        if (!isAnyGem) return addGems(false, true);
        add(Category::MakeGemMove, {.filterType = Type::GenerateGemColor});
        return add(Category::MakeGemModifier, {.filterType = Type::GenerateGemModifier});
    case Rewards::Gems: return addGems(true, true);
    case Rewards::MovesByCost:
        return add(Category::ColorMove, {.filterType = Type::ColorMove, .moveColor = named.value_or(GemType::Rainbow)});
    case Rewards::MovesOfColor:
        if (color != GemType::None && color != GemType::Rainbow)
            add(Category::ColorMove, {.filterType = Type::ColorMove, .moveColor = color});
        return;
    case Rewards::Gem:
        add(Category::DestroyGemModifier, {.filterType = Type::BreakGemModifier, .gemModifier = modifier});
        return add(Category::MakeGemModifier, {.filterType = Type::GenerateGemModifier, .gemModifier = modifier});
    case Rewards::GemMade: return add(Category::MakeGemModifier, {.filterType = Type::GenerateGemModifier, .gemModifier = modifier});
    case Rewards::Bleeding: return add(Category::EffectModifier, {.filterType = Type::Bleed});
    case Rewards::Submissions: return add(Category::EffectModifier, {.filterType = Type::Submission, .moveColor = color});
    case Rewards::Finishers: return add(Category::Finisher, {.filterType = Type::Finisher, .moveColor = color});
    case Rewards::Healing: return add(Category::Heal, {.filterType = Type::Heal});
    }
}

RosterBossAttributeFilter_R53::Toggles RosterBossAttributeFilter_R53::TogglesOf(const BossItem& boss)
{
    Toggles toggles;
    for (const std::string& id : boss.Form->Attributes) {
        const Ptr<PlayerBoostData> attribute = PlayerBoostDataManager::Instance().GetData(id);
        const Ptr<BoostData> boost = attribute ? BoostDataManager::Instance().GetData(attribute->BoostID()) : nullptr;
        const Ptr<BuffData> buff = boost ? BossItem::MakeAttributeBuff(*attribute) : nullptr;
        if (buff) AddToggles(toggles, *boost, ScoutBoostItem::TextOfValue(*buff, buff->Value));
    }
    return toggles;
}

void RosterBossAttributeFilter_R53::Populate(const Ptr<BossItem>& boss, const Ref<RosterInventoryController>& roster)
{
    rosterInventoryController = roster;
    constexpr int kMostToggles = 5, kMostCategories = 2; // side by side
    activeFilterList.clear();
    ClearLines(*list);
    Ref<SceneObject> row;
    int togglesInRow = 0;
    for (const auto& [category, toggles] : TogglesOf(*boss)) {
        togglesInRow += toggles.Count();
        if (!row || togglesInRow > kMostToggles || row->ChildCount() == kMostCategories) {
            row = Instantiate(rowPattern, list);
            row->SetActive(true);
            togglesInRow = toggles.Count();
        }
        AddLine(categoryPattern, row)
            .PopulateBossFilterCategory(category, toggles, Bind(this, &RosterBossAttributeFilter_R53::UpdateFilterList));
    }
}

void RosterBossAttributeFilter_R53::UpdateFilterList(bool isOn, const Filter& toggle)
{
    activeFilterList.Remove(toggle);
    if (isOn) activeFilterList.Add(toggle);
    if (rosterInventoryController) rosterInventoryController->SortRefreshRoster();
}
