#include "battle/hud/AbilityHelp_R50.h"

#include "battle/board/PZGameBlockUI_R50.h"
#include "battle/board/PZGameBoardUI_R50.h"
#include "battle/board/PZGameGridCellUI_R50.h"
#include "battle/hud/BattleHudControllerUI_R50.h"
#include "battle/hud/HudParts.h"
#include "battle/hud/PZGameGemModifierIcon.h"
#include "battle/session/LKGame_R50.h"
#include "core/ZQXLocalization.h"
#include "engine/core/Format.h"
#include "engine/core/Log.h"
#include "engine/scene/Instantiate.h"
#include "engine/scene/Transform.h"
#include "engine/ui/Button.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/Text.h"
#include "ui/effects/VFX_GemHighlightArea.h"
#include "ui/PlaySound.h"
#include "ui/popups/SimplePopupController.h"
#include "ui/stack/BackButtonManager.h"
#include "ui/TemplateParts.h"
#include "ui/tweens/UITweenController.h"

DESCRIBE(AbilityHelpLoader)
{
    SCENE("BattleScene_R50");
    FIELDS(UICameraFromScene)
}
DESCRIBE(AbilityTallyGroup) { FIELDS(tallyObjects, checkmarks, showTween, hideTween) }
DESCRIBE(AbilityHelp_R50)
{
    FIELDS(showAbilityHelpTween, hideAbilityHelpTween, showGemInfoTween, hideGemInfoTween, abilityHelpTitle, abilityHelpMessage,
        gemInfoTitle, gemInfoText, abilityHelpConfirmButton, abilityHelpClearButton, tallyTemplate, tallyRoot, gemHighlightTemplate,
        rowHighlightTemplate, columnHighlightTemplate, areaHighlightTemplate, GemHighlightSound)
    BUTTONS(OnConfirmClicked, OnClearClicked)
}

Ref<AbilityHelp_R50> AbilityHelp_R50::Instance() { return AbilityHelpLoader::Find(); }

void AbilityHelp_R50::OnCreated() { pzGameBoard = PZGameBoardUI_R50::Instance(); }

// The back key confirms for as long as the panel is up.
void AbilityHelp_R50::OnFirstFrame()
{
    if (showAbilityHelpTween && hideAbilityHelpTween) {
        EventDelegate::Add(showAbilityHelpTween->OnFinished,
            Bind(this, [](AbilityHelp_R50& self) { BackButtonManager::Listen(Bind(&self, &AbilityHelp_R50::OnConfirmClicked)); }));
        EventDelegate::Add(hideAbilityHelpTween->OnFinished,
            Bind(this, [](AbilityHelp_R50& self) { BackButtonManager::StopListening(Bind(&self, &AbilityHelp_R50::OnConfirmClicked)); }));
    }
    if (tallyGroupRoot.empty()) AddTallyGroup();
}

void AbilityHelp_R50::OnDestroyed() { BackButtonManager::StopListening(Bind(this, &AbilityHelp_R50::OnConfirmClicked)); }

// ---- The panel

void AbilityHelp_R50::Show(const std::string& title, const std::string& message, int count, Callback<> confirmed, bool selectColumns,
    bool selectRows, bool selectArea)
{
    if (!LKGame_R50::Instance() || LKGame_R50::Instance()->isMatchOver) return;
    if (pzGameBoard && selectColumns) count = std::min(count, pzGameBoard->gridWidth);
    if (pzGameBoard && selectRows) count = std::min(count, pzGameBoard->gridHeight);
    selectCount = selectArea ? std::min(count, 1) : count;
    selectedCount = 0;
    confirmedCallback = std::move(confirmed);
    Write(abilityHelpTitle, title);
    Write(abilityHelpMessage, message);
    if (!std::exchange(abilityHelpShown, true)) PlayTween(showAbilityHelpTween);
    ShowConfirmButton(true, false);
    ShowClearButton(true);
    ShowTally(true, selectCount);
}

void AbilityHelp_R50::Hide()
{
    if (!std::exchange(abilityHelpShown, false)) return;
    PlayTween(hideAbilityHelpTween);
    ClearSelectedGridCells();
}

void AbilityHelp_R50::ShowConfirmButton(bool show, bool closeWhenClicked)
{
    closeWhenConfirmClicked = closeWhenClicked;
    Switch(abilityHelpConfirmButton, show);
}

void AbilityHelp_R50::ShowClearButton(bool show) { Switch(abilityHelpClearButton, show); }

// Who has chosen too little is asked, never kept from going on.
void AbilityHelp_R50::OnConfirmClicked()
{
    const bool maySelect = abilityHelpClearButton && abilityHelpClearButton->GetObject().IsActive();
    if (!maySelect || (selectedCount >= 1 && selectedCount >= selectCount)) return DoConfirm();
    const Ref<SimplePopupController> popup = SimplePopupController::Instance();
    if (!popup) return;
    const char* question = selectedCount < 1 ? "!!CONFIRM_NO_GEMS_SELECTED" : "!!CONFIRM_NOT_ENOUGH_GEMS_SELECTED";
    popup->ShowPrompt("", ZQXLocalization::Get(question), Bind(this, &AbilityHelp_R50::DoConfirm), nullptr, ZQXLocalization::Get("!!YES"),
        ZQXLocalization::Get("!!NO"));
}

void AbilityHelp_R50::DoConfirm()
{
    if (closeWhenConfirmClicked) {
        if (const Ref<BattleHudControllerUI_R50> hud = BattleHudControllerUI_R50::Instance()) hud->HideGemInfo();
        return;
    }
    EndTargetInput();
    const Callback<> confirmed = confirmedCallback;
    confirmed();
    ClearSelectedGridCells();
}

// ---- The marks

void AbilityHelp_R50::AddTallyGroup()
{
    if (!tallyTemplate) return;
    const Ref<SceneObject> object = Instantiate(tallyTemplate, tallyRoot);
    tallyGroupRoot.Add(object);
    const Ref<AbilityTallyGroup> group = object->GetComponent<AbilityTallyGroup>();
    if (!group) return;
    nTallyCountInGroup = group->tallyObjects.Count();
    for (size_t i = 0; i < group->tallyObjects.size(); ++i) {
        auto at = [i](const auto& parts) { return i < parts.size() ? parts[i] : nullptr; };
        m_marks.Add({group->tallyObjects[i], at(group->checkmarks), at(group->showTween), at(group->hideTween)});
    }
}

void AbilityHelp_R50::ShowTally(bool show, int count)
{
    // The number comes from the server: there are never more targets than cells, and a template without marks adds none.
    count = std::min(count, pzGameBoard ? pzGameBoard->gridWidth * pzGameBoard->gridHeight : 0);
    for (int before = -1; m_marks.Count() < count && m_marks.Count() != before;) {
        before = m_marks.Count();
        AddTallyGroup();
    }
    for (int i = 0; i < tallyGroupRoot.Count(); ++i) Switch(tallyGroupRoot[size_t(i)], nTallyCountInGroup * i < count);
    Switch(tallyRoot, show);
    for (int i = 0; i < m_marks.Count(); ++i) {
        Switch(m_marks[size_t(i)].object, show && i < count);
        if (show) ResetCheck(i);
    }
}

void AbilityHelp_R50::CheckTally(int count)
{
    for (int i = 0; i < m_marks.Count(); ++i) CheckTally(i, i < count);
}

void AbilityHelp_R50::CheckTally(int index, bool check)
{
    if (index < 0 || index >= m_marks.Count() || !abilityHelpShown) return;
    Mark& mark = m_marks[size_t(index)];
    if (std::exchange(mark.isTicked, check) != check) PlayTween(check ? mark.show : mark.hide);
}

void AbilityHelp_R50::ResetCheck(int index)
{
    Switch(m_marks[size_t(index)].check, false);
    m_marks[size_t(index)].isTicked = false;
}

void AbilityHelp_R50::SetupForAI(int count)
{
    if (count >= 0) selectCount = count;
    selectedCount = 0;
}

// ---- Choosing

List<AbilityHelp_R50::Cell> AbilityHelp_R50::Lines(bool rows) const
{
    List<Cell> first;
    for (const Cell& cell : selectedGridCells)
        if (cell &&
            !first.Any([&](const Cell& other) { return rows ? other->gridRow == cell->gridRow : other->gridColumn == cell->gridColumn; }))
            first.Add(cell);
    return first;
}
List<AbilityHelp_R50::Cell> AbilityHelp_R50::SelectedRows() const { return Lines(true); }
List<AbilityHelp_R50::Cell> AbilityHelp_R50::SelectedColumns() const { return Lines(false); }

void AbilityHelp_R50::PlayHighlightSound() { PlaySound(GemHighlightSound); }

// Lies over all cells from the first to the last. The board removes it with the cell below which it hangs.
Ref<SceneObject> AbilityHelp_R50::Highlight(
    const Ref<SceneObject>& highlight, const Cell& first, const Cell& last, const Cell& below, const Cell& anchor)
{
    if (!highlight || !first || !last) return nullptr;
    const Ref<SceneObject> object = Instantiate(highlight, &below->GetObject());
    object->GetTransform().SetPosition((first->GetTransform().GetPosition() + last->GetTransform().GetPosition()) * 0.5f);
    object->AddComponent<GemHighlight>();
    if (anchor && anchor != below) object->SetParent(&anchor->GetObject());
    return object;
}

void AbilityHelp_R50::AddSelectedGridCell(const Cell& cell, bool isSingleGridCell, int count, bool forceHighlight)
{
    if (count < 0) count = selectedGridCells.Count();
    if (cell && count < selectCount && !selectedGridCells.Contains(cell)) {
        selectedGridCells.Add(cell);
        if (isSingleGridCell || forceHighlight) {
            Highlight(gemHighlightTemplate, cell, cell, cell, cell);
            PlayHighlightSound();
        }
        const Ref<LKGame_R50> game = LKGame_R50::Instance();
        if (isSingleGridCell && game && game->currentPlayer && game->currentPlayer->Type == PlayerType::User) CheckTally(count + 1);
    }
    if (isSingleGridCell) selectedCount = selectedGridCells.Count();
}

// False when the cell's gem is frozen and may not be taken.
bool AbilityHelp_R50::Take(const Cell& cell, bool isFreezePrevent, int count)
{
    if (isFreezePrevent && cell->block && cell->block->isFreezeGem) {
        cell->block->Shake();
        return false;
    }
    AddSelectedGridCell(cell, false, count, false);
    return true;
}

// From left to right, or from the first row to the last.
List<AbilityHelp_R50::Cell> AbilityHelp_R50::CellsInLine(const Cell& cell, bool isRow) const
{
    List<Cell> cells;
    if (!cell || !pzGameBoard) return cells;
    for (int i = 0; i < (isRow ? pzGameBoard->gridWidth : pzGameBoard->gridHeight); ++i)
        cells.Add(isRow ? pzGameBoard->GetGridCell(i, cell->gridRow) : pzGameBoard->GetGridCell(cell->gridColumn, i));
    return cells;
}

void AbilityHelp_R50::AddLineFromReplay(const Cell& cell, bool isRow)
{
    for (const Cell& one : CellsInLine(cell, isRow)) AddSelectedGridCellFromReplay(one);
}

void AbilityHelp_R50::AddLine(const Cell& cell, bool isRow, bool isFreezePrevent)
{
    const List<Cell> line = CellsInLine(cell, isRow);
    if (line.empty()) return;
    const int before = Lines(isRow).Count();
    Cell anchor;
    for (const Cell& one : line)
        if (one && Take(one, isFreezePrevent, before) && !anchor) anchor = one;
    const int after = Lines(isRow).Count();
    CheckTally(after);
    if (after > before)
        Highlight(isRow ? rowHighlightTemplate : columnHighlightTemplate, line.front(), line.back(), cell, isRow ? anchor : cell);
    selectedCount = after;
    PlayHighlightSound();
}

void AbilityHelp_R50::AddSelectedRow(const Cell& cell, bool isFreezePrevent) { AddLine(cell, true, isFreezePrevent); }
void AbilityHelp_R50::AddSelectedColumn(const Cell& cell, bool isFreezePrevent) { AddLine(cell, false, isFreezePrevent); }

void AbilityHelp_R50::AddSelectedArea(const Cell& cell, int xSize, int ySize, bool isFreezePrevent)
{
    if (!cell || !pzGameBoard) return;
    // At an edge the area moves inwards, so that all of it lies on the board.
    const int column = std::min(pzGameBoard->gridWidth - xSize, cell->gridColumn),
              row = std::min(pzGameBoard->gridHeight - ySize, cell->gridRow);
    const bool hadAny = !selectedGridCells.empty();
    Cell anchor;
    for (int i = 0; i < ySize; ++i)
        for (int j = 0; j < xSize; ++j) {
            const Cell one = pzGameBoard->GetGridCell(column + j, row + i);
            if (!one) LogError(Format("PZGameGridCellUI_R50 col {0} - row {1} Null", column + j, row + i));
            else if (Take(one, isFreezePrevent, hadAny ? 1 : 0) && !anchor) anchor = one;
        }
    const bool hasAny = !selectedGridCells.empty();
    CheckTally(hasAny ? 1 : 0);
    const Cell origin = pzGameBoard->GetGridCell(column, row);
    if (hasAny && !hadAny && origin)
        if (const Ref<SceneObject> frame =
                Highlight(areaHighlightTemplate, origin, pzGameBoard->GetGridCell(column + xSize - 1, row + ySize - 1), origin, anchor))
            if (const Ref<VFX_GemHighlightArea> area = frame->GetComponent<VFX_GemHighlightArea>()) {
                area->setArea(xSize, ySize);
                RectTransform& place = frame->GetRectTransform(); // made for one cell
                place.SetSize(place.GetSize() + Vector2(float(xSize - 1), float(ySize - 1)) * float(area->areaCellDist));
            }
    selectedCount = hasAny;
    PlayHighlightSound();
}

// ---- Taking back

void AbilityHelp_R50::RemoveSelectedGridCell(const Cell& cell, bool uncheckTally)
{
    if (!cell) return;
    selectedGridCells.Remove(cell);
    for (const Ref<GemHighlight>& highlight : cell->GetComponentsBelow<GemHighlight>(Inactive::Include))
        DestroySoon(&highlight->GetObject());
    if (!uncheckTally) return;
    selectedCount = selectedGridCells.Count();
    CheckTally(selectedCount);
}

void AbilityHelp_R50::RemoveLine(const Cell& cell, bool isRow)
{
    if (!cell) return;
    for (const Cell& one : List<Cell>(selectedGridCells))
        if (one && (isRow ? one->gridRow == cell->gridRow : one->gridColumn == cell->gridColumn)) RemoveSelectedGridCell(one, false);
    selectedCount = Lines(isRow).Count();
    CheckTally(selectedCount);
}
void AbilityHelp_R50::RemoveSelectedRow(const Cell& cell) { RemoveLine(cell, true); }
void AbilityHelp_R50::RemoveSelectedColumn(const Cell& cell) { RemoveLine(cell, false); }

void AbilityHelp_R50::ClearSelectedGridCells()
{
    for (const Cell& cell : List<Cell>(selectedGridCells)) RemoveSelectedGridCell(cell, false);
    selectedGridCells.clear();
    CheckTally(0);
    selectedCount = 0;
    if (const Ref<BattleHudControllerUI_R50> hud = BattleHudControllerUI_R50::Instance()) hud->listClickGridCells.clear();
}

// ---- About a gem

void AbilityHelp_R50::ShowGemInfo(bool show) { PlayTween(show ? showGemInfoTween : hideGemInfoTween); }
void AbilityHelp_R50::SetGemInfoTitle(const std::string& text) { Write(gemInfoTitle, text); }
void AbilityHelp_R50::SetGemInfoDesc(const std::string& text) { Write(gemInfoText, text); }
