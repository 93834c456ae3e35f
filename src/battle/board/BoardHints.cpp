// Which move the player might make, and the moves that tutorials ask for.
#include "battle/board/PZGameBlockUI_R50.h"
#include "battle/board/PZGameBoardUI_R50.h"
#include "battle/board/PZGameGridCellUI_R50.h"
#include "battle/board/PZGameUI_R50.h"
#include "battle/rules/PlayerState.h"
#include "battle/session/LKGame_R50.h"
#include "core/InputLock.h"
#include "core/ZQXRandom.h"
#include "engine/core/Text.h"
#include "engine/scene/Find.h"
#include "engine/scene/Instantiate.h"
#include "engine/system/Clock.h"
#include "engine/ui/Image.h"
#include "engine/ui/RectTransform.h"
#include "tutorial/NewbieModularFTUEController.h"
#include "tutorial/TutorialController.h"

static constexpr double kHintEvery = 5; // seconds

// ---- Hints

void PZGameBoardUI_R50::OnFrame()
{
    if (Clock::Game() - hintStartTime < kHintEvery || IsForcingMove()) return;
    const Ref<PZGameUI_R50> puzzle = PZGameUI_R50::Instance();
    const Ref<LKGame_R50> battle = LKGame_R50::Instance();
    if (!puzzle || puzzle->GetPuzzleState() != PuzzleState::Play || puzzle->IsPlayerDrawing()) return;
    if (!battle || !battle->currentPlayer || !battle->IsHuman(battle->currentPlayer->Type)) return;
    hintStartTime = Clock::Game();
    for (const Cell& cell : listGemsHint)
        if (cell) cell->ShowHint();
}

// "column:row,column:row"; what is no cell with a gem is left out.
void PZGameBoardUI_R50::ShowGemHintCallback(const std::string& data, Completion<> done)
{
    const Ref<PZGameUI_R50> puzzle = PZGameUI_R50::Instance();
    if (puzzle && !PZGameUI_R50::SkipsAnimations()) {
        listGemsHint.clear();
        for (const std::string& part : Split(data, ',')) {
            const List<std::string> place = Split(part, ':');
            const Cell cell = place.size() >= 2 ? puzzle->ParseGridCell(place[0], place[1]) : nullptr;
            if (cell && cell->block) listGemsHint.Add(cell);
        }
    }
    done();
}

void PZGameBoardUI_R50::ShowHintNow() { hintStartTime = Clock::Game() - kHintEvery; }

void PZGameBoardUI_R50::ResetHintDelay()
{
    constexpr double kInTutorials = 0.2; // until the first one
    hintStartTime = Clock::Game();
    if (showLongestChain || (LKGame_R50::HasInstance() && LKGame_R50::IsInTutorialQuest())) hintStartTime += kInTutorials - kHintEvery;
}

// ---- Forced moves

bool PZGameBoardUI_R50::ForcePlayMove(int column1, int row1, int column2, int row2, bool onlyFirstCell)
{
    const List<Cell> cells = NewbieModularForcePlayMove(column1, row1, column2, row2, onlyFirstCell);
    if (cells.empty()) return false;
    InputLock::LockButtonInput({&cells[0]->GetObject(), &cells[1]->GetObject()});
    if (TutorialController::HasInstance()) TutorialController::Instance()->ShowHand(cells, onlyFirstCell);
    return true;
}

void PZGameBoardUI_R50::CancelForcedMove()
{
    NewbieModularCancelForcedMove();
    if (TutorialController::HasInstance()) TutorialController::Instance()->ShowHand({}, true);
}

List<PZGameBoardUI_R50::Cell> PZGameBoardUI_R50::NewbieModularForcePlayMove(
    int column1, int row1, int column2, int row2, bool onlyFirstCell)
{
    onlyAllowTappingOnFirstGridCell = onlyFirstCell;
    const Cell first = GetGridCell(column1, row1), second = GetGridCell(column2, row2);
    if (!first || !second) return {};
    forcedPlayGridCell1 = first;
    forcedPlayGridCell2 = second;
    return {first, second};
}

void PZGameBoardUI_R50::NewbieModularCancelForcedMove() { forcedPlayGridCell1 = forcedPlayGridCell2 = nullptr; }

// ---- Where to look

void PZGameBoardUI_R50::HighlightTutorialGridCells(bool highlight, const List<Cell>& cells)
{
    for (const Cell& cell : gridCells) {
        if (!cell) continue;
        const bool isListed = cells.Contains(cell);
        cell->SetHighlighted(highlight && isListed);
        cell->SetFaded(highlight && !isListed);
    }
}

static constexpr const char* kDimPanel = "DimPanelR33";

void PZGameBoardUI_R50::ShowDim()
{
    SceneObject& panel = SceneObject::MakeUI(kDimPanel, &GetObject());
    panel.SetLayer(GetObject().GetLayer());
    panel.GetRectTransform().SetSize({2000, std::max(560.0f, GetObject().GetRectTransform().GetRect().height)}); // all rows
    panel.GetTransform().SetLocalPosition({0, 0, -215});
    panel.AddComponent<Image>().SetColor(Color::FromBytes(0, 0, 0, 200));
}

void PZGameBoardUI_R50::HideDim()
{
    if (const Ref<SceneObject> panel = FindObject(kDimPanel)) DestroySoon(panel);
}

void PZGameBoardUI_R50::UpdateGemsOrder(const List<Cell>& cells)
{
    for (const Cell& cell : cells)
        if (cell) cell->GetObject().SetAsLastSibling();
}

// ---- The swap that is shown to new players

void PZGameBoardUI_R50::SwapBlocksFTUE(const Cell& a, const Cell& b, float speed) { ExchangeGems(a, b, speed); }

// Puts back what the demonstration has moved. The lists hold the colours and places of both cells before it.
void PZGameBoardUI_R50::CancelSwapBlockFTUE(const Cell& a, const Cell& b, const List<GemType>& gemTypes, const List<Vector3>& positions)
{
    if (!a || !b || !a->block || !b->block || gemTypes.size() < 2 || positions.size() < 2) return;
    a->block->StopMove();
    b->block->StopMove();
    if (a->block->gemType != gemTypes[0] && b->block->gemType != gemTypes[1]) ExchangeGems(a, b, kAtOnce);
    a->GetTransform().SetLocalPosition(positions[0]);
    b->GetTransform().SetLocalPosition(positions[1]);
    for (const Cell& cell : {a, b}) cell->block->GetTransform().SetLocalPosition({});
}

static Routine ReportMoveDone()
{
    co_await Seconds(0.3);
    if (const Ref<NewbieModularFTUEController> guide = NewbieModularFTUEController::Instance())
        guide->CallModularFTUEAction(ModularFTUEAction::onAbilityAnimDone, "");
}

void PZGameBoardUI_R50::NextTutorialStepAfterUsingMove() { StartRoutine(ReportMoveDone()); }

// ---- Scripted gems

static GemType AnyColor()
{
    const Ref<PZGameUI_R50> puzzle = PZGameUI_R50::Instance();
    return puzzle ? puzzle->GetRandomGemType() : GemType::None;
}

void PZGameBoardUI_R50::ForcePin() { forcePinGemType = AnyColor(); }
void PZGameBoardUI_R50::ForceBreakPin() { forceBreakPinGemType = AnyColor(); }

void PZGameBoardUI_R50::OnSwapBlocks(const Cell& a, const Cell& b)
{
    const Ptr<PlayerState> playing = LKGame_R50::Playing();
    if (!playing || !a || !b) return;
    const auto leads = [](const ForcedGemsAfterMoveInfo& info, const PZGameGridCellUI_R50& from, const PZGameGridCellUI_R50& to) {
        return info.col1 == from.gridColumn && info.row1 == from.gridRow && info.col2 == to.gridColumn && info.row2 == to.gridRow;
    };
    const int found = forcedGemsAfterMoveList.FindIndex([&](const ForcedGemsAfterMoveInfo& info) {
        const bool isNow = info.teamIndex == playing->GetPlayerIndex() && info.turnIndex == playing->TurnCount;
        return isNow && (leads(info, *a, *b) || (info.reversible && leads(info, *b, *a)));
    });
    if (found < 0) return;
    const List<GemType> gems = forcedGemsAfterMoveList[size_t(found)].spawnedGems;
    gemSpawnQueue.insert(gemSpawnQueue.begin(), gems.begin(), gems.end());
    forcedGemsAfterMoveList.RemoveAt(size_t(found));
}

void PZGameBoardUI_R50::QueueForcePickGridCell(int column, int row)
{
    forcePickedGridCells.AddAll(std::initializer_list<int>{column, row});
}

PZGameBoardUI_R50::Cell PZGameBoardUI_R50::GetForcePickedGridCell()
{
    if (forcePickedGridCells.size() < 2) return nullptr;
    const Cell cell = GetGridCell(forcePickedGridCells[0], forcePickedGridCells[1]);
    forcePickedGridCells.erase(forcePickedGridCells.begin(), forcePickedGridCells.begin() + 2);
    return cell;
}

int PZGameBoardUI_R50::PickRandomGridCellIndex(const List<Cell>& cells)
{
    const Cell forced = GetForcePickedGridCell();
    const int place = forced ? cells.IndexOf(forced) : -1;
    return place >= 0 ? place : ZQXRandom::GetRandomIndex(cells.Count());
}
