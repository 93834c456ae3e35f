// What the battle server gives a gem beside its colour: a modifier with its number and owner, the frost, another colour.
#include "battle/board/PZGameBlockUI_R50.h"
#include "battle/board/PZGameGridCellUI_R50.h"
#include "battle/board/PZGameUI_R50.h"
#include "battle/hud/BattleHudControllerUI_R50.h"
#include "battle/rules/AbilityState.h"
#include "battle/rules/BoostController.h"
#include "battle/rules/BuffData.h"
#include "battle/rules/GemModifierData.h"
#include "battle/rules/PlayerState.h"
#include "battle/rules/TriggerScriptData.h"
#include "battle/session/LKGame_R50.h"
#include "engine/core/Numbers.h"
#include "superstars/model/AbilityItem.h"

static std::optional<int> WholeNumber(const ParamValue& value)
{
    const int* number = std::get_if<int>(&value);
    return number ? std::optional(*number) : std::nullopt;
}

// ---- Taking a modifier

// Every change of a modifier ends here. Frost is no modifier: it lies over the one that the gem has, and holds most of them fast.
bool PZGameBlockUI_R50::TakeModifier(GemModifier modifier, bool bySnowfall, bool bySmoke)
{
    const bool endsInFrost =
        gemModifier == GemModifier::Reinforced || gemModifier == GemModifier::Countdown || gemModifier == GemModifier::SuperCountdown;
    if (isFreezeGem && modifier == GemModifier::None && !endsInFrost) return false;

    if (gemModifier == GemModifier::Multiplier && modifier != GemModifier::Multiplier) counter = 1;
    gemModifierData = modifier == GemModifier::None ? nullptr : GemModifierDataManager::Instance().GetData(NameOf(modifier));
    if (gemModifierData && !gemModifierData->IsValidGemType(gemType)) gemModifierData = nullptr;
    if (modifier != gemModifier) {
        createdBySnowfall = bySnowfall;
        createdBySmoke = bySmoke;
    }
    gemModifier = modifier;
    return true;
}

void PZGameBlockUI_R50::Freeze(bool redraw, bool bySnowfall, bool bySmoke)
{
    if (!std::exchange(isFreezeGem, true)) {
        createdBySnowfall = bySnowfall;
        createdBySmoke = bySmoke;
    }
    if (redraw) SetupUIFreeze();
}

bool PZGameBlockUI_R50::CanReceiveGemModifier(GemModifier modifier, bool bySnowfall, bool bySmoke) const
{
    switch (modifier) {
    case GemModifier::None:
    case GemModifier::Freeze: return true;
    case GemModifier::Null:
    case GemModifier::SnowfallAll:
    case GemModifier::SmokeAll: return false;
    default: break;
    }
    if (isFreezeGem && !bySnowfall && !bySmoke) {
        const bool goesOn =
            modifier == GemModifier::Countdown || modifier == GemModifier::RandomColor || modifier == GemModifier::SuperCountdown;
        if (!goesOn || modifier != gemModifier) return false;
    }
    const Ptr<GemModifierData> row = GemModifierDataManager::Instance().GetData(NameOf(modifier));
    return row && row->IsValidGemType(gemType);
}

bool PZGameBlockUI_R50::SetGemModifier(const NewModifier& given)
{
    if (!CanReceiveGemModifier(given.modifier, given.createdBySnowfall, given.createdBySmoke)) return false;
    if (given.modifier == GemModifier::Freeze) {
        ownerFreezeIndex = given.owner;
        Freeze(given.redraw, given.createdBySnowfall, given.createdBySmoke);
        return false;
    }
    if (!TakeModifier(given.modifier, given.createdBySnowfall, given.createdBySmoke)) return true;
    Remember(given);
    if (given.modifier == GemModifier::Multiplier) {
        gemModifierParam1 = WholeNumber(given.param1).value_or(2);
        gemModifierParam2 = WholeNumber(given.param2).value_or(*WholeNumber(gemModifierParam1));
        counter = ToInt(GetInterpolatedParamsValue());
    } else {
        SetCounterOf(given);
    }
    if (given.redraw) ShowModifier();
    return true;
}

void PZGameBlockUI_R50::ShowModifier()
{
    UpdateGemText();
    SetupSprite(true);
}

void PZGameBlockUI_R50::Remember(const NewModifier& given)
{
    if (given.owner >= 0) ownerPlayerIndex = given.owner;
    gemModifierParam1 = given.param1;
    gemModifierParam2 = given.param2;
    gemModifierAbilityState = given.ability;
}

// The turns that buffs of the owner's opponent leave.
static int ChangedSCGTurns(int turns, const PlayerState& owner)
{
    const Ref<BoostController> boosts = BoostController::Instance();
    for (BuffEffectType effect : {BuffEffectType::ReduceMoveSCGTurn_Opp, BuffEffectType::IncMoveSCGTurn_Opp})
        if (const Ptr<BuffData> buff = boosts ? boosts->GetSCGTurnChangeAfterOpponentBuff(owner, effect) : nullptr)
            turns = PlayerState::CalculateMoveSCGTurnAfterChange(turns, *buff);
    return turns;
}

static int ReducedSubmission(int turns, const PlayerState& holder)
{
    const Ref<BoostController> boosts = BoostController::Instance();
    const Ptr<BuffData> buff = boosts ? boosts->GetOpponentReduceSubmissionMoveDurationhBuff(holder) : nullptr;
    return buff ? PlayerState::CalculateSubmissionMoveDurationAfterReduce(turns, *buff) : turns;
}

// What the number means depends on the modifier; those that count nothing keep the one they had.
void PZGameBlockUI_R50::SetCounterOf(const NewModifier& given)
{
    const bool hasMove = given.ability && given.ability->Item;
    const Ptr<PlayerState> owner = LKGame_R50::InRing(PlayerType(ownerPlayerIndex));
    const std::optional<int> number = WholeNumber(given.param1);
    switch (given.modifier) {
    case GemModifier::Strike:
    case GemModifier::Block:
    case GemModifier::Heal:
        if (hasMove) {
            gemModifierParam1 = number.value_or(0);
            gemModifierParam2 = WholeNumber(given.param2).value_or(0);
            counter = ToInt(GetInterpolatedParamsValue());
        } else if (owner) {
            counter = ToInt(owner->GetStatForGemType(gemType));
        }
        break;
    case GemModifier::Countdown: counter = number.value_or(1); break;
    case GemModifier::Submission: {
        if (std::holds_alternative<std::monostate>(given.param1)) gemModifierParam1 = 0;
        const int turns = number.value_or(0);
        gemModifierParam2 = turns > 0; // then its turns are shown
        counter = std::max(given.ability && owner ? ReducedSubmission(turns, *owner) : turns, 1);
        break;
    }
    case GemModifier::SuperCountdown: {
        const int turns = number.value_or(1);
        counter = std::max(given.ability && owner ? ChangedSCGTurns(turns, *owner) : turns, 1);
        scgBreakCount = 2;
        break;
    }
    default: break;
    }
}

bool PZGameBlockUI_R50::SetGemModifier_ForEffect_ChanceCreateGemMod(const NewModifier& given)
{
    if (!CanReceiveGemModifier(given.modifier, given.createdBySnowfall, given.createdBySmoke)) return false;
    if (given.modifier == GemModifier::Freeze) {
        Freeze(given.redraw, false, false);
        return false;
    }
    if (!TakeModifier(given.modifier, false, false)) return true;
    Remember(given);
    const std::optional<int> number = WholeNumber(given.param1);
    switch (given.modifier) {
    case GemModifier::Multiplier:
        gemModifierParam1 = number.value_or(2);
        gemModifierParam2 = WholeNumber(given.param2).value_or(*WholeNumber(gemModifierParam1));
        counter = ToInt(GetInterpolatedParamsValue());
        break;
    case GemModifier::Strike:
    case GemModifier::Block:
    case GemModifier::HealthSteal:
    case GemModifier::Heal:
        counter = number.value_or(0);
        gemModifierParam1 = counter;
        gemModifierParam2 = WholeNumber(given.param2).value_or(counter);
        break;
    case GemModifier::Countdown: counter = number.value_or(1); break;
    case GemModifier::Submission: {
        if (std::holds_alternative<std::monostate>(given.param1)) gemModifierParam1 = 0;
        const int turns = number.value_or(0);
        gemModifierParam2 = turns > 0;
        const Ref<LKGame_R50> battle = LKGame_R50::Instance();
        const Ptr<PlayerState> holder = battle ? battle->currentAbilityOwner : nullptr;
        counter = std::max(given.ability && holder ? ReducedSubmission(turns, *holder) : turns, 1);
        break;
    }
    default: break;
    }
    if (given.redraw) ShowModifier();
    return true;
}

float PZGameBlockUI_R50::GetInterpolatedParamsValue() const
{
    const std::optional<int> first = WholeNumber(gemModifierParam1), last = WholeNumber(gemModifierParam2);
    if (gemModifierAbilityState && gemModifierAbilityState->Item && first && last)
        return gemModifierAbilityState->Item->LevelGrowth() * float(*last - *first) + float(*first);
    int number = 0;
    TryParseNumber(TextOf(gemModifierParam1), number);
    return float(number);
}

void PZGameBlockUI_R50::SetCounter(int value)
{
    counter = value;
    UpdateGemText();
}

void PZGameBlockUI_R50::SetOwnerPlayerIndex(int owner)
{
    ownerPlayerIndex = owner;
    UpdateGemText();
}

bool PZGameBlockUI_R50::SetGemOwner(int owner)
{
    if (owner == ownerPlayerIndex) return false;
    SetOwnerPlayerIndex(owner);
    SetupSprite(false);
    const Ref<BattleHudControllerUI_R50> hud = BattleHudControllerUI_R50::Instance();
    if (gridCell && hud) hud->InstantiateGemMatchFX_R50(gridCell, DestroyType::None, false);
    return true;
}

void PZGameBlockUI_R50::FreezeGem()
{
    if (!std::exchange(isFreezeGem, true)) SetupUIFreeze();
}

void PZGameBlockUI_R50::RemoveSubmissionMod(PlayerState& held)
{
    if (gemModifier != GemModifier::Submission) return;
    if (!isFreezeGem) {
        SetGemModifier({.modifier = held.submissionReplaceGemModifier,
            .param1 = held.submissionReplaceGemModifierParam1,
            .param2 = held.submissionReplaceGemModifierParam2,
            .ability = gemModifierAbilityState,
            .owner = int(-held.Type)});
        return;
    }
    gemModifier = GemModifier::None;
    gemModifierData = nullptr;
    SetCounter(1);
    SetupSprite(false);
}

// ---- Another colour

void PZGameBlockUI_R50::SetColorOverride(std::optional<GemType> color)
{
    if (color) gemType = *color;
    UpdateSpriteColor();
}

// The modifier stays as it was if the new colour may have it.
void PZGameBlockUI_R50::ChangeGemType(GemType type, bool isFreezeException)
{
    if (isFreezeGem && !isFreezeException) return;
    gemType = type;
    RemoveIcon();
    if (!isFreezeGem) DestroyGemModifierFX();
    if (gemModifier == GemModifier::SuperCountdown) ClearSCGParams();

    const NewModifier kept{.modifier = gemModifier,
        .param1 = gemModifierParam1,
        .param2 = gemModifierParam2,
        .ability = gemModifierAbilityState,
        .owner = ownerPlayerIndex};
    const int keptCounter = counter, keptBreaks = scgBreakCount;
    if (SetGemModifier(kept)) {
        SetCounter(keptCounter);
        scgBreakCount = keptBreaks;
    } else {
        SetGemModifier({.modifier = GemModifier::None});
    }
    SetupBlockSprites();
}

bool PZGameBlockUI_R50::ChangeToRandomGemType()
{
    const Ref<PZGameUI_R50> puzzle = PZGameUI_R50::Instance();
    if (gemModifier != GemModifier::RandomColor || gemType == GemType::Rainbow || !puzzle) return false;
    const GemType type = puzzle->GetRandomGemType(gemType);
    if (type == GemType::None || type == GemType::Rainbow || type == gemType) return false;
    ChangeGemType(type, true);
    return true;
}

// ---- Traps

void PZGameBlockUI_R50::FireTrap()
{
    if (gemModifier != GemModifier::Trap) return;
    const Ref<LKGame_R50> battle = LKGame_R50::Instance();
    const Ptr<PlayerState> playing = LKGame_R50::Playing();
    const Ptr<AbilityState> move = gemModifierAbilityState;
    std::string script;
    if (ownerPlayerIndex >= 0 && gemModifierData && playing) {
        const bool isOwnTurn = ownerPlayerIndex == playing->GetPlayerIndex();
        const std::string* named = std::get_if<std::string>(isOwnTurn ? &gemModifierParam2 : &gemModifierParam1);
        if (named) script = *named;
        if (!script.empty()) battle->trapTriggeredType = isOwnTurn ? 1 : 2;
    }
    SetGemModifier({.modifier = GemModifier::None});
    if (!script.empty() && move && TriggerScriptDataManager::Instance().GetData(script)) battle->wasProcessTrapGem = true;
}

// ---- Questions

GemModifier PZGameBlockUI_R50::GetGemModifier() const
{
    const Ptr<PlayerState> playing = LKGame_R50::Playing();
    return playing ? GetGemModifier(playing->GetPlayerIndex()) : gemModifier;
}

GemModifier PZGameBlockUI_R50::GetGemModifier(int targetPlayerIndex) const
{
    return !gemModifierData || gemModifierData->AffectsPlayer(targetPlayerIndex, ownerPlayerIndex) ? gemModifier : GemModifier::None;
}

GemModifier PZGameBlockUI_R50::GetGemModifierForOwner(int ownerIndex) const
{
    return ownerPlayerIndex < 0 || ownerPlayerIndex == ownerIndex ? gemModifier : GemModifier::None;
}

int PZGameBlockUI_R50::GetMultiplier() const { return GetGemModifier() == GemModifier::Multiplier ? counter : 1; }

bool PZGameBlockUI_R50::HasOwnership() const { return ownerPlayerIndex >= 0 && gemModifierData && gemModifierData->HasOwnership(); }

bool PZGameBlockUI_R50::DoBlockColorsMatch(GemType blockColor, GemType tileColor, BlockColorMatchType rule)
{
    switch (rule) {
    case BlockColorMatchType::ExactMatch: return blockColor == tileColor;
    case BlockColorMatchType::MatchAll: return (int(blockColor) & int(tileColor)) == int(tileColor);
    default: return Overlap(blockColor, tileColor);
    }
}
