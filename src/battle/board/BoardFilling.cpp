// Whole boards: the fill, the server's drops and new gems, the randomize, and the turn towards the side that plays.
#include "app/assets/ZQXLODManager.h"
#include "battle/board/PZGameBlockUI_R50.h"
#include "battle/board/PZGameBoardUI_R50.h"
#include "battle/board/PZGameGridCellUI_R50.h"
#include "battle/board/PZGameUI_R50.h"
#include "battle/rules/GemData.h"
#include "core/ZQXRoutineManager.h"
#include "engine/core/Numbers.h"
#include "engine/core/Text.h"
#include "engine/scene/Instantiate.h"
#include "engine/scene/Transform.h"
#include "ui/PlaySound.h"

// ---- Fill

// The gems of an empty board, from the lowest row up and from the left. What is missing in the text leaves its cell empty.
void PZGameBoardUI_R50::FillBoard_R50(const std::string& data, Callback<> done)
{
    PlaySound(sfxBrawlReady);
    const Ref<PZGameUI_R50> puzzle = PZGameUI_R50::Instance();
    Component& host = puzzle ? static_cast<Component&>(*puzzle) : *this;
    host.StartRoutine(FillBoardRoutine(Split(data, ','), std::move(done)));
}

Routine PZGameBoardUI_R50::FillBoardRoutine(List<std::string> entries, Callback<> done)
{
    const bool skips = PZGameUI_R50::SkipsAnimations();
    if (!skips && ZQXRoutineManager::ShouldYield()) co_await NextFrame();
    SpawnAbove(entries, skips);
    for (const Cell& cell : gridCells) {
        if (!cell || !cell->block) continue;
        const Vector2 place = CellCenter(cell->gridColumn, cell->gridRow);
        cell->block->FallTo(place.x, place.y, skips);
    }
    ResetHintDelay();
    done();
}

// Each gem begins one board above its cell; the lowest row falls first.
void PZGameBoardUI_R50::SpawnAbove(const List<std::string>& entries, bool skips)
{
    size_t entry = 0;
    for (int row = gridHeight - 1; row >= 0; --row) {
        for (int column = 0; column < gridWidth; ++column) {
            if (!IsGridCellEmpty(row, column)) continue;
            int type = 0;
            if (entry >= entries.size() || !TryParseNumber(entries[entry++], type)) continue;
            const Ptr<GemData> data = GemDataManager::Instance().GetDataByGemType(GemType(type));
            if (!data) continue;
            const Vector2 start = CellCenter(column, row - gridHeight);
            const Gem gem =
                SpawnBlock({.column = column, .row = row, .x = start.x, .y = start.y, .gemID = data->ID, .shouldSkipAnim = skips});
            if (!gem) continue;
            gem->SavePosition(); // all begin together, once the board is complete
            constexpr float kNextRow = 0.1f;
            const int* deepest = DeepestCellInEachCollumn.Find(column);
            if (deepest && *deepest > row && !skips) gem->delayTime = float(*deepest - row) * kNextRow;
        }
    }
}

void PZGameBoardUI_R50::ShuffleByFillBoard_R50()
{
    for (const Gem& gem : List<Gem>(blocks)) {
        if (!gem || !gem->gridCell || !gem->gridCell->GetObject().IsActive()) continue;
        FallOut(gem);
        gem->MoveToGridCell(nullptr, false);
    }
}

void PZGameBoardUI_R50::ClearBoard()
{
    for (const Gem& gem : List<Gem>(blocks))
        if (gem) FallOut(gem);
}

void PZGameBoardUI_R50::FallOut(const Gem& gem)
{
    gem->destinationReachedCallback = Bind(this, &PZGameBoardUI_R50::BlockReachedDestination);
    const Vector3 place = gem->GetTransform().GetPosition();
    gem->FallTo(place.x, place.y - GetScreenHeightInWorldUnits(), false);
}

void PZGameBoardUI_R50::BlockReachedDestination(const Gem& gem)
{
    RemoveBlock(*gem);
    DestroySoon(&gem->GetObject());
}

// ---- Drops and new gems

bool PZGameBoardUI_R50::DropBlock_R50(Gem gem, int column, int row, bool shouldSkipAnim)
{
    const Cell cell = GetGridCell(column, row);
    if (!gem || !cell) return false;
    gem->MoveToGridCell(cell, shouldSkipAnim);
    const Vector2 place = CellCenter(column, row);
    gem->FallTo(place.x, place.y, shouldSkipAnim);
    return true;
}

PZGameBoardUI_R50::Gem PZGameBoardUI_R50::SpawnBlock_R50(int column, int row, int spawnRow, const std::string& gemID, bool shouldSkipAnim)
{
    const Vector2 start = CellCenter(column, spawnRow);
    return SpawnBlock({.column = column, .row = row, .x = start.x, .y = start.y, .gemID = gemID, .shouldSkipAnim = shouldSkipAnim});
}

void PZGameBoardUI_R50::FindDeepestCellInEachCollumn()
{
    DeepestCellInEachCollumn.clear();
    for (int column = 0; column < gridWidth; ++column) {
        int row = gridHeight - 1;
        while (row >= 0 && !IsGridCellEmpty(row, column)) --row;
        if (row >= 0) DeepestCellInEachCollumn.Set(column, row);
    }
}

bool PZGameBoardUI_R50::IsDoneDroppingBlocks() const
{
    return !isDroppingBlocks && !blocks.Any([](const Gem& gem) { return gem && gem->GetObject().IsActive() && gem->IsDropping(); });
}

// ---- Randomize

// The list names a new cell for each gem, in the order of the cells. One that would lose a gem moves none.
void PZGameBoardUI_R50::RandomizeBlocks(const std::string& data, Completion<> done)
{
    const Ref<PZGameUI_R50> puzzle = PZGameUI_R50::Instance();
    const List<std::string> parts = Split(data, ',');
    List<Cell> targets;
    for (size_t i = 0; puzzle && i + 1 < parts.size(); i += 2) {
        const Cell cell = puzzle->ParseGridCell(parts[i], parts[i + 1]);
        if (cell && !targets.Contains(cell)) targets.Add(cell);
    }
    List<Gem> gems;
    for (const Cell& cell : gridCells)
        if (cell && cell->block) gems.Add(cell->block);
    if (targets.size() != gems.size()) return done();

    for (const Cell& cell : gridCells)
        if (cell) cell->block = nullptr;
    movingBlocks.clear();
    const bool skips = PZGameUI_R50::SkipsAnimations();
    for (size_t i = 0; i < gems.size(); ++i) MoveBlockTo(gems[i], targets[i], skips ? kAtOnce : kRandomizeSpeed);
    if (skips) return done();
    StartRoutine(WaitForMoves(std::move(done)));
}

Routine PZGameBoardUI_R50::WaitForMoves(Completion<> done)
{
    co_await Until([this] { return IsDoneMovingBlocks(); });
    done();
}

// ---- Turning towards a side

void PZGameBoardUI_R50::FlipGems(int playerIndex)
{
    if (playerIndex == currentPlayerIndex) return;
    currentPlayerIndex = playerIndex;
    CancelFlipGems();
    flippingGemRoutine = StartRoutine(FlipLayers(playerIndex));
}

void PZGameBoardUI_R50::CancelFlipGems()
{
    flippingGemRoutine.Stop();
    for (const Cell& cell : gridCells)
        if (cell) cell->CancelFlipGem();
}

bool PZGameBoardUI_R50::IsFlippingGems() const
{
    return flippingGemRoutine || gridCells.Any([](const Cell& cell) { return cell && cell->IsFlippingGem(); });
}

// Square layers that spread from an upper corner: from the left one towards the player, from the right one towards the opponent.
Routine PZGameBoardUI_R50::FlipLayers(int playerIndex)
{
    constexpr float kNextLayer = 1 / 30.0f;
    const int layers = std::max(gridWidth, gridHeight);
    for (int layer = 0; layer < layers; ++layer) {
        FlipCell(layer, layer, playerIndex);
        for (int column = layer - 1; column >= 0; --column) FlipCell(column, layer, playerIndex);
        for (int row = layer - 1; row >= 0; --row) FlipCell(layer, row, playerIndex);
        if (!ZQXLODManager::IsLowEndDevice()) co_await Seconds(kNextLayer);
    }
}

// `column` counts from the corner where the turn begins.
void PZGameBoardUI_R50::FlipCell(int column, int row, int playerIndex)
{
    if (const Cell cell = GetGridCell(playerIndex == 0 ? column : gridWidth - 1 - column, row)) cell->FlipGem(playerIndex);
}
