// The steps of the battle server that move single gems, and the fill. Each answers once, also when its data says nothing useful.
#include "battle/board/PZGameBlockUI_R50.h"
#include "battle/board/PZGameGridCellUI_R50.h"
#include "battle/board/StepParts.h"
#include "battle/hud/BattleHudControllerUI_R50.h"
#include "battle/session/BattleSteps.h"
#include "battle/session/LKGame_R50.h"
#include "core/EngineExtensions.h"
#include "engine/scene/Instantiate.h"
#include "engine/scene/Transform.h"
#include "engine/system/Clock.h"
#include "items/tiles/SharedSpritesHolder.h"
#include "ui/PlaySound.h"

static const StepPresenters s_steps({
    {Steps::SwapBlocks, &PZGameUI_R50::OnSwapBlock},
    {Steps::FillBoard, &PZGameUI_R50::OnFillBoard},
    {Steps::DropBlocks, &PZGameUI_R50::OnDropBlock},
    {Steps::SpawnBlock, &PZGameUI_R50::OnSpawnBlock},
    {Steps::ShuffleBoard, &PZGameUI_R50::OnSwapBlockForShuffe},
    {Steps::Sub_UndoInvalidSwap, &PZGameUI_R50::UndoInvalidSwap},
    {Steps::MatchDirection, &PZGameUI_R50::OnMatchDirection},
    {Steps::TriggerSnowfallEffectVFX, &PZGameUI_R50::TriggerSnowfallGemModEffect},
});

// ---- Swaps

// "column,row,column,row", and after a "|" whether the two make no match.
void PZGameUI_R50::SwapBack(const std::string& data, Completion<> done, bool isInvalid)
{
    lastSwapAction.clear();
    const StepFields pieces(data, '|');
    const StepParts cells(pieces.Text(0));
    const bool noMatch = pieces.Int(1) != 0;
    if (board && (cells.Count() < 4 || noMatch)) board->isSwappingGem = false;
    if (cells.Count() < 4) return done();
    StartRoutine(SwapBlocks_R50(
        cells.CellAt(0), cells.CellAt(2), [done] { done(); }, noMatch ? PuzzleState::InvalidMove_Swapped : PuzzleState::SwapBlocks,
        isInvalid));
}

void PZGameUI_R50::UndoInvalidSwap(const std::string&, Completion<> done)
{
    if (lastSwapAction.empty()) return done();
    SwapBack(lastSwapAction + "|1", std::move(done), true);
}

// "first?,column,row,column,row": one pair of a board that is mixed anew.
void PZGameUI_R50::OnSwapBlockForShuffe(const std::string& data, Completion<> done)
{
    const StepParts parts(Split(data, '|')[0]);
    if (parts.Count() < 5 || !board) return done();
    if (const Ref<BattleHudControllerUI_R50> hud = BattleHudControllerUI_R50::Instance(); hud && parts.Flag(0)) hud->ShowReshuffleMessage();
    const Cell a = parts.CellAt(1), b = parts.CellAt(3);
    board->SwapBlocks(a, b, SkipsAnimations());
    StartRoutine(WaitUntilStill(a ? a->block : nullptr, b ? b->block : nullptr, std::move(done)));
}

Routine PZGameUI_R50::WaitUntilStill(Gem a, Gem b, Completion<> done)
{
    const auto moves = [](const Gem& gem) { return gem && gem->IsMoving(); };
    if (moves(a) || moves(b)) co_await Until([&] { return !moves(a) && !moves(b); });
    done();
}

// ---- Fill

// The new gems fall in while the old ones, if any, fall out.
void PZGameUI_R50::OnFillBoard(const std::string& boardData, Completion<> done)
{
    if (!board || boardData.empty()) {
        SetPuzzleState(PuzzleState::Play);
        return done();
    }
    if (LKGame_R50::HasInstance()) LKGame_R50::Instance()->UpdateDropRate(true);
    SetPuzzleState(PuzzleState::FillingBoard);
    if (board->GetBlockCount() > 0) board->ShuffleByFillBoard_R50();
    board->FillBoard_R50(boardData, Bind(this, [done](PZGameUI_R50& self) {
        self.SetPuzzleState(PuzzleState::Play);
        done();
    }));
}

void PZGameUI_R50::OnRestoreGemBoard(const std::string& boardData, Completion<> done)
{
    lastSwapAction.clear(); // what was swapped before cannot be undone any more
    OnFillBoard(boardData, std::move(done));
}

// ---- Single gems

// "column,row" of the gem and of the cell into which it falls.
void PZGameUI_R50::OnDropBlock(const std::string& data, Completion<> done)
{
    const StepParts parts(data);
    const Cell from = parts.CellAt(0), to = parts.CellAt(2);
    if (parts.Count() != 4 || !from || !to) return done();
    StartRoutine(DropBlocks_R50(from, to, std::move(done)));
}

Routine PZGameUI_R50::DropBlocks_R50(Cell from, Cell to, Completion<> done)
{
    const Gem gem = from->block;
    const bool skips = SkipsAnimations();
    if (board->DropBlock_R50(gem, to->gridColumn, to->gridRow, skips) && !skips) co_await Until([&] { return !gem || !gem->IsDropping(); });
    SetPuzzleState(PuzzleState::WaitForBlocksToDrop);
    done();
}

// "column,row,start row,gem id"; rows above the board are below 0.
void PZGameUI_R50::OnSpawnBlock(const std::string& data, Completion<> done)
{
    const StepParts parts(data);
    int column = 0, row = 0, spawnRow = 0;
    const bool isWhole = parts.Count() >= 4 && TryParseNumber(parts.Text(0), column) && TryParseNumber(parts.Text(1), row) &&
                         TryParseNumber(parts.Text(2), spawnRow);
    if (!isWhole || !board) return done();
    StartRoutine(SpawnBlock_R50(column, row, spawnRow, parts.Text(3), std::move(done)));
}

Routine PZGameUI_R50::SpawnBlock_R50(int column, int row, int spawnRow, std::string gemID, Completion<> done)
{
    const bool skips = SkipsAnimations();
    const Gem gem = board->SpawnBlock_R50(column, row, spawnRow, gemID, skips);
    if (gem) {
        const Ref<BattleHudControllerUI_R50> hud = BattleHudControllerUI_R50::Instance();
        if (gem->gemType == GemType::Rainbow && hud) hud->ShowRainbowVFX(gem->gridCell);
        constexpr float kNextRow = 0.1f; // seconds after the gem below it
        if (spawnRow < 0) gem->delayTime = float(-spawnRow) * kNextRow;
        if (!skips) {
            co_await Until([&] { return !gem || !gem->IsDropping(); });
            co_await Seconds(0.25);
        }
    }
    done();
}

// ---- Effects

// "Horizontal or Vertical,column,row,colour", the first and the last also as numbers.
void PZGameUI_R50::OnMatchDirection(const std::string& data, Completion<> done)
{
    const StepParts parts(data);
    int column = 0, row = 0;
    if (parts.Count() == 4 && TryParseNumber(parts.Text(1), column) && TryParseNumber(parts.Text(2), row)) {
        const auto direction = Parse<MatchDirection>(parts.Text(0), EnumText::OrDigits);
        const auto color = Parse<GemType>(parts.Text(3), EnumText::OrDigits);
        if (direction && color && LKGame_R50::HasInstance()) LKGame_R50::Instance()->SpawnMatchDirectionFX(*direction, column, row, *color);
    }
    done();
}

// "column,row" of a snowfall or smoke gem, "1" for smoke, then the gems that it changes.
void PZGameUI_R50::TriggerSnowfallGemModEffect(const std::string& data, Completion<> done)
{
    const StepParts parts(data);
    const Cell source = parts.CellAt(0);
    if (SkipsAnimations() || !source || !source->block) return done();
    List<Gem> gems;
    for (const Cell& cell : parts.CellsFrom(3))
        if (cell && cell->block) gems.Add(cell->block);
    StartRoutine(ShowSnowfall(source->block, parts.Flag(2), std::move(gems), std::move(done)));
}

Routine PZGameUI_R50::ShowSnowfall(Gem source, bool isSmoke, List<Gem> gems, Completion<> done)
{
    const Ref<SharedSpritesHolder> holder = SharedSpritesHolder::Instance();
    Ref<SceneObject> burst, change;
    if (holder) {
        burst = isSmoke ? holder->GetSmokeGemDestroyFXPrefab() : holder->GetSnowfallGemDestroyFXPrefab();
        change = isSmoke ? holder->GetSmokeGemChangeFXPrefab() : holder->GetSnowfallGemChangeFXPrefab();
    }
    List<Ref<SceneObject>> effects;
    if (burst) {
        effects.Add(EngineExtensions::InstantiateAsChild(source->GetObject().GetParent(), burst));
        effects.back()->GetTransform().SetLocalPosition(source->GetTransform().GetLocalPosition());
    }
    PlaySound(isSmoke ? smokeGemChangeSound : snowfallGemChangeSound);
    for (const Gem& gem : gems) {
        if (gem && gem->modifierParent && change) {
            effects.Add(EngineExtensions::InstantiateAsChild(gem->modifierParent, change));
            effects.back()->GetTransform().SetLocalPosition({});
        }
        // When the session hurries on, the rest appears at once.
        const double end = Clock::Game() + 0.17;
        if (!SkipsAnimations()) co_await Until([=] { return Clock::Game() >= end || SkipsAnimations(); });
    }
    done();
    co_await Seconds(1);
    for (const Ref<SceneObject>& effect : effects) DestroySoon(effect);
}
