#include "battle/rules/BattleScoreData.h"
#include "battle/rules/TriggerScriptData.h"
#include "factions/boss/BossAttributeFilterInfo.h"
#include "superstars/model/AbilityItem.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/rows/AbilityData.h"

// What a superstar's moves can do, for the roster's filters. The scripts of the moves tell.

namespace {

enum class Skill { CreateColor, DestroyColor, CreateModifier, DestroyModifier };
enum class Target { None, Low2, High2, Low3, Submission };

// What each script does, and which of its values says to what.
struct ScriptSkill {
    std::string_view script;
    Skill skill;
    Target target;
};
constexpr ScriptSkill kSkills[] = {
    {"DestroyColumnIndex", Skill::DestroyColor, Target::None},
    {"ChooseRowAndDestroy", Skill::DestroyColor, Target::None},
    {"ChooseGemsAndDestroy", Skill::DestroyColor, Target::None},
    {"DestroyRandomArea", Skill::DestroyColor, Target::None},
    {"DestroyRandomGems", Skill::DestroyColor, Target::None},
    {"DestroyNumColorGems", Skill::DestroyColor, Target::Low2},
    {"ChooseColumnAndDestroy", Skill::DestroyColor, Target::None},
    {"ChooseAreaAndDestroy", Skill::DestroyColor, Target::None},
    {"ChooseGemsByColorAndDestroy", Skill::DestroyColor, Target::Low2},
    {"ChooseGemsByColorAndSwapColor", Skill::CreateColor, Target::High2},
    {"SwapModifiedGemColor", Skill::CreateColor, Target::High2},
    {"ChooseGemsAndSwapColor", Skill::CreateColor, Target::Low2},
    {"SwapColorRandomArea", Skill::CreateColor, Target::Low3},
    {"ChooseAreaAndSwapColor", Skill::CreateColor, Target::Low3},
    {"SwapRandomGemsByColor", Skill::CreateColor, Target::High2},
    {"SwapRandomGems", Skill::CreateColor, Target::Low2},
    {"KickoutAndSwapRandomGems", Skill::CreateColor, Target::Low2},
    {"KickoutAndSwapRandomGemsByColor", Skill::CreateColor, Target::High2},
    {"ChooseModifiedGemAndDestroy", Skill::DestroyModifier, Target::Low2},
    {"DestroyModifiedGems", Skill::DestroyModifier, Target::Low2},
    {"ModifyRowIndex", Skill::CreateModifier, Target::Low2},
    {"ModifyAllGemsOfColor", Skill::CreateModifier, Target::Low2},
    {"ModifyAllGemsByModifier", Skill::CreateModifier, Target::Low2},
    {"ModifyBottomRows", Skill::CreateModifier, Target::Low2},
    {"ChooseRowAndModify", Skill::CreateModifier, Target::Low2},
    {"ChooseAreaAndModify", Skill::CreateModifier, Target::Low3},
    {"ChooseColumnAndModify", Skill::CreateModifier, Target::Low2},
    {"ChooseGemsAndModify", Skill::CreateModifier, Target::Low2},
    {"ModifyRandomGemsByModifier", Skill::CreateModifier, Target::High2},
    {"ModifyRandomGems", Skill::CreateModifier, Target::Low2},
    {"ChooseGemsByColorAndModify", Skill::CreateModifier, Target::Low2},
    {"ModifyRandomArea", Skill::CreateModifier, Target::Low3},
    {"ModifyRandomGemsByColor", Skill::CreateModifier, Target::High2},
    {"GenericSubmission", Skill::CreateModifier, Target::Submission},
};

std::optional<int> TargetOf(const TriggerScriptData& script, Target target)
{
    switch (target) {
    case Target::Low2: return NumberOf(script.TriggerVal(2).MinVal());
    case Target::High2: return NumberOf(script.TriggerVal(2).MaxVal());
    case Target::Low3: return NumberOf(script.TriggerVal(3).MinVal());
    case Target::Submission: return int(GemModifier::Submission);
    case Target::None: break;
    }
    return std::nullopt;
}

using Moves = List<Ptr<AbilityItem>>;

// Some move has the skill, for the asked colour or modifier; 0 accepts any.
template <class E>
bool HasSkill(const Moves& moves, Skill skill, E asked)
{
    return moves.Any([&](const Ptr<AbilityItem>& move) {
        Ptr<TriggerScriptData> script = move->Form ? move->Form->triggerScriptData() : nullptr;
        if (!script) return false;
        const ScriptSkill* row = std::find_if(
            std::begin(kSkills), std::end(kSkills), [&](const ScriptSkill& one) { return one.script == script->TriggerScript(); });
        if (row == std::end(kSkills) || row->skill != skill) return false;
        return asked == E::None || TargetOf(*script, row->target) == int(asked);
    });
}
bool IsOfColor(const AbilityItem& move, GemType color) { return move.Form && (color == GemType::None || move.Form->CType() == color); }
bool HasScript(const Moves& moves, std::string_view script, GemType color)
{
    return moves.Any([&](const Ptr<AbilityItem>& move) { return IsOfColor(*move, color) && move->Form->TriggerScript() == script; });
}
GemType AnyIfRainbow(GemType color) { return color == GemType::Rainbow ? GemType::None : color; }

} // namespace

bool WrestlerItem::HasGemColorCreatorMove(GemType color) { return HasSkill(GetUnlockedMoves(), Skill::CreateColor, color); }
bool WrestlerItem::HasGemColorDestroyMove(GemType color) { return HasSkill(GetUnlockedMoves(), Skill::DestroyColor, color); }
bool WrestlerItem::HasGemModCreateMove(GemModifier modifier) { return HasSkill(GetUnlockedMoves(), Skill::CreateModifier, modifier); }
bool WrestlerItem::HasGemModDestroyMove(GemModifier modifier) { return HasSkill(GetUnlockedMoves(), Skill::DestroyModifier, modifier); }
bool WrestlerItem::HasBleedMove(GemType moveColor) { return HasScript(GetUnlockedMoves(), "ChanceToCauseBleed", moveColor); }
bool WrestlerItem::HasSubmissionMove(GemType moveColor) { return HasScript(GetUnlockedMoves(), "GenericSubmission", moveColor); }
bool WrestlerItem::HasStunMove(GemType moveColor) { return HasScript(GetUnlockedMoves(), "SkipNumberOfTurns", moveColor); }
bool WrestlerItem::HasHealMove() { return HasScript(GetUnlockedMoves(), "Heal", GemType::None); }
bool WrestlerItem::HasColorMove(GemType moveColor)
{
    return GetUnlockedMoves().Any([&](const Ptr<AbilityItem>& move) { return IsOfColor(*move, moveColor); });
}
bool WrestlerItem::HasFinisherMove(GemType moveColor)
{
    return GetUnlockedMoves().Any([&](const Ptr<AbilityItem>& move) {
        return IsOfColor(*move, moveColor) && move->Form->AutomaticPin() && move->Form->triggerScriptData();
    });
}

// ---- Battles that are won by points

bool WrestlerItem::CanTriggerBattleScoring(const List<Ptr<BattleScoreData>>& rules)
{
    return !rules.Any([&](const Ptr<BattleScoreData>& rule) { return !CanTriggerScore(*rule); });
}
bool WrestlerItem::CanTriggerScore(const BattleScoreData& rule)
{
    switch (rule.Rule) {
    case BattleScoreRule::UseSignatureMove: return HasColorMove(rule.MoveColorParam);
    case BattleScoreRule::GemDestroyed: return HasGemColorDestroyMove(rule.GemColorParam);
    case BattleScoreRule::GemModDestroyed: return HasGemModDestroyMove(rule.GemModifierParam);
    case BattleScoreRule::GemModCreated: return HasGemModCreateMove(rule.GemModifierParam);
    case BattleScoreRule::ColorGemCreated: return HasGemColorCreatorMove(rule.GemColorParam);
    case BattleScoreRule::BleedTurn: return HasBleedMove(rule.MoveColorParam);
    case BattleScoreRule::SubmissionTurn: return HasSubmissionMove(rule.MoveColorParam);
    case BattleScoreRule::StunTurn: return HasStunMove(rule.MoveColorParam);
    default: return false; // no move can do it
    }
}

// ---- Weaknesses of the faction boss

bool WrestlerItem::CanTriggerMove(const List<BossAttributeFilterInfo>& filters)
{
    return !filters.Any([&](const BossAttributeFilterInfo& filter) { return !CanTriggerMove(filter); });
}
bool WrestlerItem::CanTriggerMove(const BossAttributeFilterInfo& filter)
{
    using Type = BossAttributeFilterInfo::FilterType;
    switch (filter.filterType) {
    case Type::BreakGemColor: return HasGemColorDestroyMove(AnyIfRainbow(filter.gemType));
    case Type::GenerateGemColor: return HasGemColorCreatorMove(filter.gemType);
    case Type::BreakGemModifier: return HasGemModDestroyMove(filter.gemModifier);
    case Type::GenerateGemModifier: return HasGemModCreateMove(filter.gemModifier);
    case Type::ColorMove: return HasColorMove(filter.moveColor);
    case Type::Bleed: return HasBleedMove(AnyIfRainbow(filter.moveColor));
    case Type::Submission: return HasSubmissionMove(AnyIfRainbow(filter.moveColor));
    case Type::Finisher: return HasFinisherMove(AnyIfRainbow(filter.moveColor));
    case Type::Heal: return HasHealMove();
    default: return false;
    }
}
