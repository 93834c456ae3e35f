// Steps of the battle server that give gems a modifier or change what it counts.
#include "battle/board/BattleHudAbilityEffectsController_R50.h"
#include "battle/board/PZGameBlockUI_R50.h"
#include "battle/board/PZGameGridCellUI_R50.h"
#include "battle/board/StepParts.h"
#include "battle/rules/AbilityState.h"
#include "battle/rules/BuffData.h"
#include "battle/rules/GemNames.h"
#include "battle/rules/PlayerState.h"
#include "battle/session/BattleConnectionManager_R50.h"
#include "battle/session/BattleSteps.h"
#include "battle/session/LKGame_R50.h"
#include "engine/core/Numbers.h"
#include "engine/core/Random.h"
#include "engine/core/Text.h"
#include "superstars/model/AbilityItem.h"
#include "ui/PlaySound.h"

static const StepPresenters s_steps({
    {Steps::PZBlockSetGemModifier, &PZGameBoardUI_R50::SetGemModifier_R50},
    {Steps::PZBlockSetGemModifier_ChanceToCreateGemMod, &PZGameBoardUI_R50::SetGemModifier_SkillRuneCreateGemMod_R50},
    {Steps::UpdateGemModCounter, &PZGameBoardUI_R50::UpdateGemModCounter},
    {Steps::ModifyCountdown, &PZGameBoardUI_R50::DoModifyCountdown},
    {Steps::SpawnSCGTurnCountVFX, &PZGameBoardUI_R50::SpawnSCGOnTurnVFX},
    {Steps::SpawnSCGTurnEndVFX, &PZGameBoardUI_R50::SpawnSCGOnEndVFX},
    {Steps::GetGemDamage, &PZGameBoardUI_R50::UpdateRealtimeGemDamage},
    {Steps::SubStep_GetGemDamage, &PZGameBoardUI_R50::UpdateRealtimeGemDamage},
    {Steps::CreateGemColor, &PZGameBoardUI_R50::CreateRandomGemColorEvent},
    {Steps::BreakGemModifier, &PZGameBoardUI_R50::BreakGemModifierEvent},
});

// ---- New modifiers

// The scripts of a super-countdown gem stand with a ":" between them.
static ParamValue ReadSecondParameter(GemModifier modifier, const std::string& text)
{
    if (modifier != GemModifier::SuperCountdown) return ParseParam(text);
    const List<std::string> scripts = Split(text, ':');
    if (scripts.size() < 2) return {};
    const auto script = [](const std::string& name) {
        const ParamValue value = ParseParam(name);
        const std::string* text = std::get_if<std::string>(&value);
        return text ? *text : std::string();
    };
    return SuperCountdownParameter{script(scripts[0]), script(scripts[1])};
}

// The move by that name that the boss has brought along.
static Ptr<AbilityState> FindBossMove(const LKGame_R50& battle, std::string_view id)
{
    Ptr<AbilityState> move;
    if (battle.Teams.size() < 2) return move;
    for (const auto& consumable : battle.Teams[1].Consumables)
        if (consumable && consumable->abilityState && consumable->abilityState->Item && consumable->abilityState->Item->GetID() == id)
            move = consumable->abilityState;
    return move;
}

static Ptr<AbilityState> FindMove(std::string_view id, int owner, bool ofRune)
{
    const Ref<LKGame_R50> battle = LKGame_R50::Instance();
    if (!battle) return nullptr;
    if (!ofRune && owner == 1 && BattleConnectionManager_R50::IsBossBattleMode()) return FindBossMove(*battle, id);
    const bool isInRing = !ofRune && owner >= 0 && owner < battle->Players.Count();
    const Ptr<PlayerState> combatant = isInRing ? battle->Players[size_t(owner)] : battle->currentPlayer;
    return combatant ? combatant->GetAbilityState(id) : nullptr;
}

namespace {
// "column,row,modifier,parameter,parameter,move,owner", then perhaps whether snowfall or smoke has made it.
struct ModifierStep {
    PZGameBoardUI_R50::Cell cell;
    PZGameBlockUI_R50::NewModifier given;

    ModifierStep(const std::string& data, bool ofRune)
    {
        const StepParts parts(data);
        if (parts.Count() < 7) return;
        cell = parts.CellAt(0);
        const auto modifier = GemModifier(parts.Int(2));
        const int owner = parts.Int(6);
        given = {.modifier = modifier,
            .param1 = ParseParam(parts.Text(3)),
            .param2 = ReadSecondParameter(modifier, parts.Text(4)),
            .ability = FindMove(parts.Text(5), owner, ofRune),
            .owner = owner,
            .createdBySnowfall = parts.Count() > 8 && parts.Int(7) != 0,
            .createdBySmoke = parts.Count() > 8 && parts.Int(8) != 0};
    }
};
} // namespace

void PZGameBoardUI_R50::SetGemModifier_R50(const std::string& data, Completion<> done)
{
    const ModifierStep step(data, false);
    if (step.cell && step.cell->block && step.cell->block->SetGemModifier(step.given)) {
        const GemModifier modifier = step.given.modifier;
        const bool bursts = (IsSnowfallGem(modifier) && modifier != GemModifier::SnowfallAll) ||
                            (IsSmokeGem(modifier) && modifier != GemModifier::SmokeAll);
        if (bursts) PlaySound(snowfallBurstSound);
    }
    done();
}

void PZGameBoardUI_R50::SetGemModifier_SkillRuneCreateGemMod_R50(const std::string& data, Completion<> done)
{
    const ModifierStep step(data, true);
    if (step.cell && step.cell->block) step.cell->block->SetGemModifier_ForEffect_ChanceCreateGemMod(step.given);
    done();
}

void PZGameBoardUI_R50::RemoveOpponentGemModifier()
{
    for (const Cell& cell : gridCells)
        if (cell && cell->block && cell->block->gemModifier != GemModifier::None && cell->block->ownerPlayerIndex != 0)
            cell->block->SetGemModifier({.modifier = GemModifier::None});
}

// ---- Numbers

// "column,row,counter,refresh?"
void PZGameBoardUI_R50::UpdateGemModCounter(const std::string& data, Completion<> done)
{
    const StepParts parts(data);
    const Cell cell = parts.Count() >= 4 ? parts.CellAt(0) : nullptr;
    int counter = 0, refresh = 0;
    if (cell && cell->block && TryParseNumber(parts.Text(2), counter) && TryParseNumber(parts.Text(3), refresh)) {
        cell->block->SetCounter(counter);
        if (refresh == 1) cell->block->SetupSprite(false);
    }
    done();
}

// "whose,amount,by a move?". A move leaves the super-countdown gems alone.
void PZGameBoardUI_R50::DoModifyCountdown(const std::string& data, Completion<> done)
{
    const StepParts parts(data);
    const auto affected = AffectedPlayer(parts.Int(0));
    const int amount = parts.Int(1);
    const bool byMove = parts.Flag(2);
    const Ptr<PlayerState> playing = LKGame_R50::Playing();
    int owner = -1;
    if (playing && affected == AffectedPlayer::Owner) owner = int(playing->Type);
    if (playing && affected == AffectedPlayer::Opponent) owner = int(-playing->Type);
    for (const Cell& cell : gridCells) {
        if (!cell || !cell->block) continue;
        PZGameBlockUI_R50& gem = *cell->block;
        const bool counts = gem.gemModifier == GemModifier::Countdown || (gem.gemModifier == GemModifier::SuperCountdown && !byMove);
        if (!counts || (affected != AffectedPlayer::Both && gem.ownerPlayerIndex != owner)) continue;
        if (amount < 0) gem.IsOnTurnTriggered = false;
        gem.SetCounter(std::max(gem.counter + amount, 0));
    }
    done();
}

// "column,row,damage" for each gem.
void PZGameBoardUI_R50::UpdateRealtimeGemDamage(const std::string& data, Completion<> done)
{
    const StepParts parts(data);
    for (int i = 0; !PZGameUI_R50::SkipsAnimations() && i + 2 < parts.Count(); i += 3)
        if (const Cell cell = GetGridCell(parts.Int(i), parts.Int(i + 1)); cell && cell->block)
            cell->block->realtimeGemDamage = parts.Int(i + 2);
    done();
}

// ---- Super-countdown gems

static PZGameBoardUI_R50::Gem GemAt(const std::string& data)
{
    const PZGameBoardUI_R50::Cell cell = StepParts(data).CellAt(0);
    return cell ? cell->block : nullptr;
}

void PZGameBoardUI_R50::SpawnSCGOnTurnVFX(const std::string& data, Completion<> done)
{
    if (const Gem gem = GemAt(data)) gem->SpawnSCGTurnCountVFX();
    done();
}

void PZGameBoardUI_R50::SpawnSCGOnEndVFX(const std::string& data, Completion<> done)
{
    if (const Gem gem = GemAt(data)) gem->SpawnSCGTurnCountEndVFX();
    done();
}

// ---- Gems that runes recolour

// A request for each part but the last. The parts say nothing that a request could use: the server recolours gem by gem.
void PZGameBoardUI_R50::CreateRandomGemColorEvent(const std::string& data, Completion<> done)
{
    List<Ptr<BuffData>> requests;
    for (int i = 1; i < StepParts(data).Count(); ++i) requests.Add(New<BuffData>());
    CreateRandomGem(requests);
    done();
}

static bool IsWanted(const BuffData& request, const PZGameBlockUI_R50& gem)
{
    if (request.IsAllGemColor) return gem.gemType != request.GemCreateType;
    if (request.Gem != GemType::None) return gem.gemType == request.Gem;
    return IsMatchedGemModCondition(gem.gemModifier, request.ModGemType) && gem.gemType != request.GemCreateType;
}

void PZGameBoardUI_R50::CreateRandomGem(const List<Ptr<BuffData>>& requests)
{
    const Ref<PZGameUI_R50> puzzle = PZGameUI_R50::Instance();
    const Ref<LKGame_R50> battle = LKGame_R50::Instance();
    List<Cell> affected;
    List<std::pair<Ptr<BuffData>, List<Cell>>> plan;
    for (const Ptr<BuffData>& request : requests) {
        List<Cell> candidates, chosen;
        for (const Cell& cell : gridCells)
            if (cell && cell->block && !affected.Contains(cell) && IsWanted(*request, *cell->block)) candidates.Add(cell);
        for (int left = std::min(ToInt(request->Value2), candidates.Count()); left > 0; --left) {
            const size_t place = size_t(Random::Below(candidates.Count()));
            chosen.Add(candidates[place]);
            candidates.RemoveAt(place);
        }
        if (chosen.empty()) continue;
        affected.AddAll(chosen);
        plan.emplace_back(request, chosen);
    }
    if (!plan.empty() && battle) battle->StartRoutine(ChangeColors(std::move(plan)));
    else if (puzzle) puzzle->SetPuzzleState(PuzzleState::WaitForBlocksToDrop);
}

Routine PZGameBoardUI_R50::ChangeColors(List<std::pair<Ptr<BuffData>, List<Cell>>> plan)
{
    {
        const HoldFlag executing(isExecutingGemColorSpawnBySkillRune);
        const Ref<BattleHudAbilityEffectsController_R50> stamps = BattleHudAbilityEffectsController_R50::Instance();
        if (stamps) co_await StartRoutine(stamps->StampEffectSequenceCo(false));
        for (const auto& [request, cells] : plan) {
            for (const Cell& cell : cells) {
                if (!cell || !cell->block) continue;
                cell->block->ChangeGemType(request->GemCreateType, false);
                if (stamps) stamps->DestroyStampsOnBoard_R50(cell->block);
            }
        }
    }
    if (const Ref<PZGameUI_R50> puzzle = PZGameUI_R50::Instance()) puzzle->SetPuzzleState(PuzzleState::WaitForBlocksToDrop);
}

// Nothing is shown of it: the gem's own effects have told.
void PZGameBoardUI_R50::BreakGemModifierEvent(const std::string&, Completion<> done) { done(); }
