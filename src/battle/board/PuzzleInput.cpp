// How touches on the board become the wish to swap two gems, or pick the targets of a move.
#include "battle/BattleReports.h"
#include "battle/board/PZGameBlockUI_R50.h"
#include "battle/board/PZGameBoardUI_R50.h"
#include "battle/board/PZGameGridCellUI_R50.h"
#include "battle/board/PZGameUI_R50.h"
#include "battle/hud/BattleHudControllerUI_R50.h"
#include "battle/rules/PlayerState.h"
#include "battle/session/AutoPlayAndSpeedUpUI_R58.h"
#include "battle/session/BattleMessages.h"
#include "battle/session/LKGame_R50.h"
#include "core/InputLock.h"
#include "engine/core/Format.h"
#include "engine/input/EventSystem.h"
#include "engine/input/Input.h"
#include "tutorial/NewbieModularFTUEController.h"
#include "tutorial/TutorialController.h"
#include "ui/PlaySound.h"

static void HideGemInfo()
{
    if (const Ref<BattleHudControllerUI_R50> hud = BattleHudControllerUI_R50::Instance()) hud->HideGemInfo();
}

// ---- Which touches count

bool PZGameUI_R50::ShouldIgnoreGridCellInput(const Cell& cell) const
{
    if (!board) return true;
    if (board->IsForcingMove() && cell != board->forcedPlayGridCell1 &&
        (board->onlyAllowTappingOnFirstGridCell || cell != board->forcedPlayGridCell2))
        return true;
    const Ref<NewbieModularFTUEController> guide = NewbieModularFTUEController::Instance();
    return board->IsFlippingGems() || (guide && guide->shouldIgnoreGridCellInput);
}

void PZGameUI_R50::OnGridCellPress(const Cell& cell, bool pressed, int touchID)
{
    if (!NewbieModularFTUEController::IsModularFTUECompleted()) onGridCellPress();
    if (ShouldIgnoreGridCellInput(cell)) return;
    const bool isQueued = m_queuedTouch && m_queuedTouch->id == touchID;
    const Ref<LKGame_R50> battle = LKGame_R50::Instance();
    if (!battle || !battle->CanAcceptUserInput(false, true, false)) {
        if (pressed && !m_queuedTouch) m_queuedTouch = QueuedTouch{cell, cell ? cell->block : nullptr, touchID};
        else if (!pressed && isQueued) m_queuedTouch.reset();
        return;
    }
    if (!pressed && isQueued) m_queuedTouch.reset();

    if (inputMode == InputMode::SelectGridCell) {
        if (!pressed || !cell) return;
        selectGridCellUpdateCallback = nullptr;
        if (const auto picked = std::exchange(selectGridCellCallback, nullptr)) picked(cell);
        return;
    }
    if (inputMode != InputMode::SwapBlocks) return;
    if (pressed) {
        _lastTouchedGridCellUi = cell;
        lastTouchID = touchID;
    } else if (cell == _lastTouchedGridCellUi) {
        _lastTouchedGridCellUi = nullptr;
    }
    if (puzzleState != PuzzleState::Play) return;
    if (!pressed) CancelDrag(false);
    else if (!_draggedBlockUi && cell && cell->CanBeSwapped(-1)) {
        BeginDrag(cell);
        dragging = false;
    }
}

// A touch that began while the opponent played counts from the first moment at which the player may.
void PZGameUI_R50::ReplayQueuedTouch()
{
    const Ref<LKGame_R50> battle = LKGame_R50::Instance();
    const bool mayPlay = m_queuedTouch && battle && battle->mGameState == GameState::P1Turn && puzzleState == PuzzleState::Play &&
                         inputMode == InputMode::SwapBlocks && board && !board->IsForcingMove() && !InputLock::IsLocked() &&
                         !TutorialController::IsTeaching() && !board->IsFlippingGems();
    if (!mayPlay) return;
    const QueuedTouch touch = *std::exchange(m_queuedTouch, std::nullopt);
    if (!touch.cell || touch.cell->block != touch.gem) return;
    EventSystem::Current().Select(&touch.cell->GetObject());
    OnGridCellPress(touch.cell, true, touch.id);

    const Touch* finger = touch.id >= 0 ? Input::FindTouch(touch.id) : nullptr;
    const bool isHeld = touch.id < 0 ? Input::IsButtonHeld(~touch.id) : finger && finger->phase < TouchPhase::Ended;
    if (!isHeld) return CancelDrag(false);
    for (const RayHit& hit : EventSystem::Current().RayCastAll(finger ? finger->position : Input::MousePosition()))
        if (const Cell under = FindInParents<PZGameGridCellUI_R50>(hit.object)) return OnGridCellDragOver(touch.cell, under, touch.id);
    OnGridCellDrag(touch.cell, touch.id);
}

// ---- Dragging

void PZGameUI_R50::BeginDrag(const Cell& cell)
{
    _draggedBlockUi = cell->block;
    _draggedGridCellUi = cell;
    cell->Select(1);
    SetSelectedGridCell(cell);
}

void PZGameUI_R50::SetSelectedGridCell(const Cell& cell)
{
    const Ref<LKGame_R50> battle = LKGame_R50::Instance();
    if (cell && (!battle || !battle->currentPlayer || !battle->IsHuman(battle->currentPlayer->Type))) return;
    if (_selectedGridCellUi) _selectedGridCellUi->SetHeld(false);
    _selectedGridCellUi = cell;
    if (_selectedGridCellUi) _selectedGridCellUi->SetHeld(true);
}

void PZGameUI_R50::CancelDrag(bool resetSprings)
{
    SetSelectedGridCell(nullptr);
    dragging = false;
    if (_draggedBlockUi) {
        _draggedBlockUi->CancelDrag(resetSprings);
        _draggedBlockUi->Unselect(1);
    }
    _lastTouchedGridCellUi = _draggedGridCellUi = nullptr;
    lastTouchID.reset();
    _draggedBlockUi = nullptr;
    if (board) board->ResetHintDelay();
}

void PZGameUI_R50::OnGridCellDrag(const Cell& cell, int touchID)
{
    if (ShouldIgnoreGridCellInput(cell)) return;
    _lastTouchedGridCellUi = cell;
    lastTouchID = touchID;
    if (puzzleState != PuzzleState::Play) return;
    HideGemInfo();
    if (dragging) return;
    if (cell != _draggedGridCellUi) {
        if (_draggedGridCellUi || _draggedBlockUi || !cell) return;
        if (!cell->CanBeSwapped(-1)) return cell->Shake();
        BeginDrag(cell);
    }
    dragging = true;
}

void PZGameUI_R50::OnGridCellDragEnd(const Cell& cell)
{
    if (ShouldIgnoreGridCellInput(cell)) return;
    if (cell == _lastTouchedGridCellUi) _lastTouchedGridCellUi = nullptr;
    if (puzzleState == PuzzleState::Play && cell == _draggedGridCellUi) CancelDrag(false);
}

void PZGameUI_R50::OnGridCellClick(const Cell& cell)
{
    const Ref<LKGame_R50> battle = LKGame_R50::Instance();
    const Ref<BattleHudControllerUI_R50> hud = BattleHudControllerUI_R50::Instance();
    if (!battle || !hud || !board) return;
    if (battle->isAutoPlay) {
        if (hud->autoplayUI) hud->autoplayUI->Shake();
        return;
    }
    const bool isBusy = board->IsForcingMove() || board->isSwappingGem || TutorialController::IsTeaching();
    if (!isBusy && battle->CanAcceptUserInput(true, true, false)) hud->ShowGemInfo(cell);
}

static bool AreNeighbours(const PZGameGridCellUI_R50& a, const PZGameGridCellUI_R50& b)
{
    return std::abs(a.gridColumn - b.gridColumn) + std::abs(a.gridRow - b.gridRow) == 1;
}

// The finger has reached another cell: the gems swap as soon as that is a neighbour.
void PZGameUI_R50::OnGridCellDragOver(const Cell& dragged, const Cell& target, int touchID)
{
    if (ShouldIgnoreGridCellInput(dragged)) return;
    // While a forced swap is being shown, its gems change places under the finger, which ends the press but not the swipe.
    if (board->IsForcingMove() && !_draggedGridCellUi && dragged && dragged->CanBeSwapped(-1)) BeginDrag(dragged);
    const Cell before = std::exchange(_lastTouchedGridCellUi, target);
    lastTouchID = touchID;
    const Ref<LKGame_R50> battle = LKGame_R50::Instance();
    const bool picksTargets =
        !battle || battle->mGameState == GameState::P1AbilityUserInput || battle->mGameState == GameState::P2AbilityUserInput;
    if (picksTargets || puzzleState != PuzzleState::Play || !dragged || !target || dragged != _draggedGridCellUi) return;
    if (!dragged->CanBeSwapped(-1)) return dragged->Shake();
    if (!target->CanBeSwapped(-1)) {
        if (target != before) target->Shake(); // once, however long the finger rests there
        return;
    }
    const bool isBlocked = TutorialController::HasInstance() && TutorialController::Instance()->IsFullScreenColliderActive();
    if (isBlocked || isSwapBlock || !AreNeighbours(*dragged, *target)) return;

    HideGemInfo();
    CancelDrag(true);
    board->isSwappingGem = true;
    StartRoutine(SwapBlocks_R50(dragged, target, Bind(this, [dragged, target](PZGameUI_R50& self) { self.SendSwap(dragged, target); }),
        PuzzleState::SwapBlocks, false));

    const Ref<NewbieModularFTUEController> guide = NewbieModularFTUEController::Instance();
    if (guide && guide->isShowingHandAnim) guide->CallModularFTUEAction(ModularFTUEAction::onSwipeGem, "");
    if (!board->IsForcingMove()) return;
    board->CancelForcedMove();
    if (TutorialController::HasInstance()) TutorialController::Instance()->AdvanceTutorialState(false);
}

void PZGameUI_R50::SendSwap(const Cell& dragged, const Cell& target)
{
    if (!dragged || !target) return;
    lastSwapAction = Format("{0},{1},{2},{3}", dragged->gridColumn, dragged->gridRow, target->gridColumn, target->gridRow);
    if (const Ref<LKGame_R50> battle = LKGame_R50::Instance()) battle->TriggerPlayerPlayingMove(PlayerType::User);
    SendEventMessage(UserActions::SwapGems, lastSwapAction);
}

Routine PZGameUI_R50::SwapBlocks_R50(Cell from, Cell to, Callback<> done, PuzzleState next, bool isInvalid)
{
    if (!board || !from || !to || !from->block || !to->block) {
        done();
        co_return;
    }
    const HoldFlag swapping(isSwapBlock);
    const Gem first = from->block, second = to->block;
    co_await Until([&] { return !first || !second || (!first->IsMoving() && !second->IsMoving()); });
    if (!first || !second || !from || !to) {
        done();
        co_return;
    }
    const Ref<LKGame_R50> battle = LKGame_R50::Instance();
    if (battle) PlaySound(battle->gemSwapSound);
    board->OnSwapBlocks(from, to);
    swappedGridCells = {from, to};
    if (next == PuzzleState::InvalidMove_Swapped) {
        if (battle) battle->ShowNoMatchPopup(isInvalid);
        if (isInvalid) LKAnalyticsManager::TrackBattleInvalidAction("swap");
        next = PuzzleState::Play;
    }
    constexpr float kSwapSpeed = 0.3f;
    const bool skips = SkipsAnimations();
    board->MoveBlockTo(first, to, skips ? -1 : kSwapSpeed);
    board->MoveBlockTo(second, from, skips ? -1 : kSwapSpeed);
    if (!skips) board->MovingAnimation(first);
    SetPuzzleState(next);
    if (!skips) co_await Until([&] { return !first || !second || (!first->IsMoving() && !second->IsMoving()); });
    done();
}

// ---- Targets of a move

void PZGameUI_R50::SelectGridCell(Callback<const Cell&> picked, Callback<> everyFrame)
{
    if (LKGame_R50::HasInstance() && LKGame_R50::Instance()->isMatchOver) return;
    inputMode = InputMode::SelectGridCell;
    selectGridCellCallback = std::move(picked);
    selectGridCellUpdateCallback = std::move(everyFrame);
}

void PZGameUI_R50::CancelSelectGridCell()
{
    selectGridCellCallback = nullptr;
    selectGridCellUpdateCallback = nullptr;
}
