// Steps of the battle server by which moves rearrange the board.
#include "battle/board/BattleHudAbilityEffectsController_R50.h"
#include "battle/board/PZGameBlockUI_R50.h"
#include "battle/board/PZGameGridCellUI_R50.h"
#include "battle/board/StepParts.h"
#include "battle/hud/AbilityHelp_R50.h"
#include "battle/hud/BattleHudControllerUI_R50.h"
#include "battle/session/BattleSteps.h"

static const StepPresenters s_steps({
    {Steps::DestroyBlock, &PZGameBoardUI_R50::DestroyBlock_R50},
    {Steps::RandomizeBlocks, &PZGameBoardUI_R50::RandomizeBlocks},
    {Steps::ShowGemHint, &PZGameBoardUI_R50::ShowGemHintCallback},
    {Steps::PZBlockChangeGemType, &PZGameBoardUI_R50::DoSwapRandomColorGem},
    {Steps::PZBlockSetOwner, &PZGameBoardUI_R50::DoSetGemOwner},
    {Steps::PlayerAIConfirmUseAbility, &PZGameBoardUI_R50::DoAISelectGridCell},
    {Steps::BoardSwapColumn, &PZGameBoardUI_R50::DoSwapColumn},
    {Steps::BoardSwapRow, &PZGameBoardUI_R50::DoSwapRow},
    {Steps::DestroyStampsOnBoard, &PZGameBoardUI_R50::DoDestroyStampsOnBoard},
    {Steps::InstantiateGemMatchFX, &PZGameBoardUI_R50::DoInstantiateGemMatchFX},
});

// ---- One gem

// "column,row,why"
void PZGameBoardUI_R50::DestroyBlock_R50(const std::string& data, Completion<> done)
{
    const StepParts parts(data);
    const Cell cell = parts.Count() >= 3 ? parts.CellAt(0) : nullptr;
    if (cell && cell->block) {
        const auto why = DestroyType(parts.Int(2));
        const Ref<BattleHudControllerUI_R50> hud = BattleHudControllerUI_R50::Instance();
        if (hud && !PZGameUI_R50::SkipsAnimations()) hud->TriggerMatchEffect_R50(cell, false, why);
        cell->block->DestroyBlock(nullptr, -1, nullptr, why, false);
    }
    done();
    if (const Ref<PZGameUI_R50> puzzle = PZGameUI_R50::Instance()) puzzle->SetPuzzleState(PuzzleState::DestroyBlocks);
}

static Routine WaitForChange(Completion<> done)
{
    constexpr float kChange = 0.1f; // seconds
    if (!PZGameUI_R50::SkipsAnimations()) co_await Seconds(kChange);
    done();
}

// "column,row,colour"
void PZGameBoardUI_R50::DoSwapRandomColorGem(const std::string& data, Completion<> done)
{
    const StepParts parts(data);
    if (const Cell cell = parts.CellAt(0); cell && cell->block && parts.Count() >= 3)
        cell->block->ChangeGemType(GemType(parts.Int(2)), false);
    StartRoutine(WaitForChange(std::move(done)));
}

// "column,row,owner"
void PZGameBoardUI_R50::DoSetGemOwner(const std::string& data, Completion<> done)
{
    const StepParts parts(data);
    if (const Cell cell = parts.CellAt(0); cell && cell->block && parts.Count() >= 3) cell->block->SetGemOwner(parts.Int(2));
    StartRoutine(WaitForChange(std::move(done)));
}

// ---- Whole lines

void PZGameBoardUI_R50::DoSwapColumn(const std::string& data, Completion<> done) { SwapLines(data, Line::Columns, std::move(done)); }
void PZGameBoardUI_R50::DoSwapRow(const std::string& data, Completion<> done) { SwapLines(data, Line::Rows, std::move(done)); }

// Each line swaps with the next one that is named. So with more than two, each ends with the gems of the next one.
void PZGameBoardUI_R50::SwapLines(const std::string& data, Line line, Completion<> done)
{
    List<int> lines;
    for (const std::string& part : Split(data, ',')) {
        int number = 0;
        if (TryParseNumber(part, number) && number >= 0) lines.Add(number);
    }
    const bool skips = PZGameUI_R50::SkipsAnimations();
    const int length = line == Line::Columns ? gridHeight : gridWidth;
    for (size_t i = 0; i + 1 < lines.size(); ++i)
        for (int along = 0; along < length; ++along) {
            const auto cellOf = [&](int number) { return line == Line::Columns ? GetGridCell(number, along) : GetGridCell(along, number); };
            SwapBlocks(cellOf(lines[i]), cellOf(lines[i + 1]), skips);
        }
    if (skips || IsDoneMovingBlocks()) return done();
    StartRoutine(WaitForMoves(std::move(done)));
}

// ---- What the opponent picks

void PZGameBoardUI_R50::DoAISelectGridCell(const std::string& data, Completion<> done)
{
    StartRoutine(ShowSelection(data, std::move(done)));
}

// "kind,width,height", then the cells: they light up one after another, as if a player had picked them.
Routine PZGameBoardUI_R50::ShowSelection(std::string data, Completion<> done)
{
    using enum AbilityUserInputType;
    const StepParts parts(data);
    const auto kind = AbilityUserInputType(parts.Int(0));
    const List<Cell> cells = parts.CellsFrom(3);
    const Ref<BattleHudControllerUI_R50> hud = BattleHudControllerUI_R50::Instance();
    if (hud) hud->SetupForAI(cells.Count());
    if (const Ref<AbilityHelp_R50> help = AbilityHelp_R50::Instance()) help->SetupForAI(cells.Count()); // else nothing lights up
    for (const Cell& cell : cells) {
        if (hud && cell)
            hud->GridCellSelected(
                cell, nullptr, nullptr, kind == ChooseRows, kind == ChooseColumns, kind == ChooseAreas, parts.Int(1), parts.Int(2), true);
        co_await Seconds(0.2);
    }
    co_await Seconds(1);
    if (const Ref<AbilityHelp_R50> help = AbilityHelp_R50::Instance()) help->ClearSelectedGridCells();
    done();
}

// ---- Marks and flashes

void PZGameBoardUI_R50::DoDestroyStampsOnBoard(const std::string& data, Completion<> done)
{
    const StepParts parts(data);
    const Ref<BattleHudAbilityEffectsController_R50> stamps = BattleHudAbilityEffectsController_R50::Instance();
    if (stamps && !PZGameUI_R50::SkipsAnimations())
        for (const Cell& cell : parts.CellsFrom(0))
            if (cell) stamps->DestroyStampsOnBoard_R50(cell->block);
    done();
}

// "column,row,why,frozen?" for each gem.
void PZGameBoardUI_R50::DoInstantiateGemMatchFX(const std::string& data, Completion<> done)
{
    const StepParts parts(data);
    const Ref<BattleHudControllerUI_R50> hud = BattleHudControllerUI_R50::Instance();
    for (int i = 0; hud && !PZGameUI_R50::SkipsAnimations() && i + 3 < parts.Count(); i += 4)
        hud->InstantiateGemMatchFX(parts.CellAt(i), DestroyType(parts.Int(i + 2)), parts.Flag(i + 3));
    done();
}
