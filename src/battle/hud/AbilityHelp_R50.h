#pragma once
#include "core/ControllerLoader.h"
#include "engine/core/Enum.h"
#include "engine/core/List.h"

class AudioClip;
class Button;
class PZGameBoardUI_R50;
class PZGameGridCellUI_R50;
class Text;
class UITweenController;

// What a move asks the player to choose; steps of the battle server carry the number.
ENUM(AbilityUserInputType, None = 0, ChooseGems, ChooseGemsByColor, ChooseGemsByMod, ChooseRows, ChooseColumns, ChooseAreas,
    ChooseGemExcludeColor, ChooseGemSubmission, ChooseGemsToSteal)

// One row of the marks that tick as targets are chosen.
class AbilityTallyGroup : public Component {
    COMPONENT(AbilityTallyGroup, Component)
public:
    List<Ref<SceneObject>> tallyObjects, checkmarks; // one for each mark, as the tweens
    List<Ref<UITweenController>> showTween, hideTween;
};

// What a move needs from the player: its title, what to choose, how much is chosen. It lights up the chosen gems and counts
// them. The same panel tells about a gem that was tapped. Made from its template on first use.
class AbilityHelp_R50 : public Component {
    COMPONENT(AbilityHelp_R50, Component)
public:
    using Cell = Ref<PZGameGridCellUI_R50>;

    static Ref<AbilityHelp_R50> Instance(); // none without its loader
    static bool HasInstance() { return bool(Instance()); }

    void Show(const std::string& title, const std::string& message, int count, Callback<> confirmed, bool selectColumns, bool selectRows,
        bool selectArea);
    void Hide();
    void ShowConfirmButton(bool show, bool closeWhenClicked);
    void ShowClearButton(bool show);
    void ShowTally(bool show, int count);
    void CheckTally(int count); // ticks so many
    void CheckTally(int index, bool check);
    void ResetCheck(int index); // at once
    void SetupForAI(int count); // before the opponent's choice is shown
    void OnConfirmClicked();
    void DoConfirm();
    void OnClearClicked() { ClearSelectedGridCells(); }

    // The chosen cells. Frozen gems may be left out of what a move changes; they shake.
    void AddSelectedGridCell(const Cell& cell, bool isSingleGridCell, int count, bool forceHighlight);
    void AddSelectedRow(const Cell& cell, bool isFreezePrevent);
    void AddSelectedColumn(const Cell& cell, bool isFreezePrevent);
    void AddSelectedArea(const Cell& cell, int xSize, int ySize, bool isFreezePrevent);
    void AddSelectedGridCellFromReplay(const Cell& cell) { selectedGridCells.Add(cell); }
    void AddSelectedRowFromReplay(const Cell& cell) { AddLineFromReplay(cell, true); }
    void AddSelectedColumnFromReplay(const Cell& cell) { AddLineFromReplay(cell, false); }
    void RemoveSelectedGridCell(const Cell& cell, bool uncheckTally);
    void RemoveSelectedRow(const Cell& cell);
    void RemoveSelectedColumn(const Cell& cell);
    void ClearSelectedGridCells();
    bool IsGridCellSelected(const Cell& cell) const { return selectedGridCells.Contains(cell); }
    const List<Cell>& SelectedGridCells() const { return selectedGridCells; }
    List<Cell> SelectedRows() const; // the first chosen cell of each
    List<Cell> SelectedColumns() const;

    // What a gem is.
    void ShowGemInfo(bool show);
    void SetGemInfoTitle(const std::string& text);
    void SetGemInfoDesc(const std::string& text);

    void OnCreated() override;
    void OnFirstFrame() override;
    void OnDestroyed() override;

    Ref<UITweenController> showAbilityHelpTween, hideAbilityHelpTween, showGemInfoTween, hideGemInfoTween;
    Ref<Text> abilityHelpTitle, abilityHelpMessage, gemInfoTitle, gemInfoText;
    Ref<Button> abilityHelpConfirmButton, abilityHelpClearButton;
    Ref<SceneObject> tallyTemplate, tallyRoot;
    Ref<SceneObject> gemHighlightTemplate, rowHighlightTemplate, columnHighlightTemplate, areaHighlightTemplate;
    Ptr<AudioClip> GemHighlightSound;
    bool abilityHelpShown = false;
    int selectCount = 0, selectedCount = 0; // gems, rows, columns or areas: to choose, and chosen

private:
    struct Mark {
        Ref<SceneObject> object, check;
        Ref<UITweenController> show, hide;
        bool isTicked = false;
    };
    void AddTallyGroup();
    bool Take(const Cell& cell, bool isFreezePrevent, int count);
    List<Cell> CellsInLine(const Cell& cell, bool isRow) const;
    void AddLine(const Cell& cell, bool isRow, bool isFreezePrevent);
    void AddLineFromReplay(const Cell& cell, bool isRow);
    void RemoveLine(const Cell& cell, bool isRow);
    List<Cell> Lines(bool rows) const;
    Ref<SceneObject> Highlight(
        const Ref<SceneObject>& highlight, const Cell& first, const Cell& last, const Cell& below, const Cell& anchor);
    void PlayHighlightSound();

    List<Cell> selectedGridCells;
    List<Mark> m_marks;
    List<Ref<SceneObject>> tallyGroupRoot;
    int nTallyCountInGroup = 0;
    bool closeWhenConfirmClicked = false; // it closes what tells about a gem
    Callback<> confirmedCallback;
    Ref<PZGameBoardUI_R50> pzGameBoard;
};

CONTROLLER_LOADER(AbilityHelpLoader, AbilityHelp_R50, "R50/UI_Battle_AbilityHelp_R50")
