#pragma once
#include "battle/rules/Enums.h"
#include "core/Singleton.h"
#include "engine/core/Completion.h"
#include "engine/core/Event.h"
#include "engine/core/List.h"
#include "engine/core/Routine.h"

class AudioClip;
class AudioSource;
class GemPoolManager_R50;
class PZGameBlockUI_R50;
class PZGameBoardUI_R50;
class PZGameCameraUI_R50;
class PZGameGridCellUI_R50;

ENUM(PuzzleState, None = 0, SetupBoard, FillingBoard, Ready, Play, SwapBlocks, InvalidMove_Swapped, DestroyBlocks, WaitForBlocksToDrop,
    NextTurn, EndTurn, ReloadLevel, Reshuffling, LostNetwork)

// Stands between the board, the player's fingers and the battle server: it turns a drag into the wish to swap two gems, shows
// the steps that the server answers, and says whether the board may be touched. It never decides whether a swap matches.
class PZGameUI_R50 : public Singleton<PZGameUI_R50> {
    COMPONENT(PZGameUI_R50, Singleton<PZGameUI_R50>)
public:
    using Cell = Ref<PZGameGridCellUI_R50>;
    using Gem = Ref<PZGameBlockUI_R50>;
    ENUM_IN_CLASS(InputMode, None = 0, SwapBlocks, SelectGridCell)

    // ---- The battle
    void StartGame(Completion<> done); // once the entrance is over: an empty board stands
    void BeginPuzzleGameplay() { SetPuzzleState(PuzzleState::Play); }
    void PauseGame(bool paused); // game time
    void StopGame();
    void OnBeginTurn();
    void ResetCalculations();

    void SetPuzzleState(PuzzleState state);
    PuzzleState GetPuzzleState() const { return puzzleState; }
    bool IsReady() const { return puzzleState == PuzzleState::Ready; }
    bool IsSwapingGems() const { return dragging || puzzleState == PuzzleState::SwapBlocks; }
    bool IsPlayerDrawing() const { return bool(_draggedBlockUi); }
    void WaitAndDropBlocks() { SetPuzzleState(PuzzleState::DestroyBlocks); }

    // ---- Targets of a move. The next press picks one cell; for another one it is armed again.
    void SelectGridCell(Callback<const Cell&> picked, Callback<> everyFrame);
    void CancelSelectGridCell();

    // ---- What cells report
    void OnGridCellPress(const Cell& cell, bool pressed, int touchID);
    void OnGridCellDrag(const Cell& cell, int touchID);
    void OnGridCellDragOver(const Cell& dragged, const Cell& target, int touchID);
    void OnGridCellDragEnd(const Cell& cell);
    void OnGridCellClick(const Cell& cell);

    // ---- Steps of the battle server
    void OnSwapBlock(const std::string& data, Completion<> done) { SwapBack(data, std::move(done), false); }
    void UndoInvalidSwap(const std::string& data, Completion<> done);
    void OnFillBoard(const std::string& boardData, Completion<> done);
    void OnRestoreGemBoard(const std::string& boardData, Completion<> done);
    void OnDropBlock(const std::string& data, Completion<> done);
    void OnSpawnBlock(const std::string& data, Completion<> done);
    void OnSwapBlockForShuffe(const std::string& data, Completion<> done);
    void OnMatchDirection(const std::string& data, Completion<> done);
    void TriggerSnowfallGemModEffect(const std::string& data, Completion<> done);

    // ---- Services
    Cell ParseGridCell(std::string_view column, std::string_view row) const; // none for what is no number or lies outside
    GemType GetRandomGemType(GemType except = GemType::None) const;
    static bool WildcardMatch(std::string_view text, std::string_view pattern); // "*" is any run, "?" one character
    // The component on an object or on the nearest above it; none without an object.
    template <class T>
    static Ref<T> FindInParents(const Ref<SceneObject>& object)
    {
        return object ? object->GetComponentAbove<T>(Inactive::Include) : nullptr;
    }
    static float GUIScale();       // of the screen, by its height
    static bool SkipsAnimations(); // while the session catches up, everything is in its place at once

    // While the guided way of new players runs, on each press and release.
    Event<> onGridCellPress;
    static inline Event<> onSetUpBoard;
    static inline float guiDelta = 0; // real seconds between the last two frames

    Ref<PZGameBoardUI_R50> board;
    Ref<PZGameCameraUI_R50> gameCamera;
    Ref<GemPoolManager_R50> gemPoolManager;
    Ptr<AudioClip> matchSound, gemFallSound, GemsDropSound, snowfallGemChangeSound, smokeGemChangeSound;

    InputMode inputMode = InputMode::SwapBlocks;
    PuzzleState puzzleState = PuzzleState::None, lastPuzzleState = PuzzleState::None;
    float stateStartTime = 0; // game time
    int turnCount = 0, cascadeCount = 0;
    std::array<Cell, 2> swappedGridCells; // of the last swap
    std::string lastSwapAction;           // the player's last swap as it was sent; empty once the server has answered it

    // Of this turn; who computes them writes them here.
    int totalGemDamage = 0, totalGemHealing = 0, TotalDamageReduce = 0;
    int TotalGemDamageOriginal = 0, TotalGemDamageOriginalNoDebuff = 0; // of the last match, after and before debuffs

    void OnCreated() override;
    void OnFirstFrame() override;
    void OnFrame() override;
    void OnDestroyed() override;

private:
    void Reset();
    void MakePool();
    Routine ShowStartBanner();
    void UpdatePuzzleState();
    void EndTurn();
    void DoEndTurn(PuzzleState next);

    bool ShouldIgnoreGridCellInput(const Cell& cell) const;
    void BeginDrag(const Cell& cell);
    void CancelDrag(bool resetSprings);
    void SetSelectedGridCell(const Cell& cell);
    void ReplayQueuedTouch();
    void SendSwap(const Cell& dragged, const Cell& target);

    void SwapBack(const std::string& data, Completion<> done, bool isInvalid);
    Routine SwapBlocks_R50(Cell from, Cell to, Callback<> done, PuzzleState next, bool isInvalid);
    Routine DropBlocks_R50(Cell from, Cell to, Completion<> done);
    Routine WaitUntilStill(Gem a, Gem b, Completion<> done);
    Routine ShowSnowfall(Gem source, bool isSmoke, List<Gem> gems, Completion<> done);
    Routine SpawnBlock_R50(int column, int row, int spawnRow, std::string gemID, Completion<> done);

    bool dragging = false;
    bool turnEnded = false;
    bool isSwapBlock = false; // the swap's animation runs
    Gem _draggedBlockUi;
    Cell _draggedGridCellUi, _selectedGridCellUi, _lastTouchedGridCellUi;
    std::optional<int> lastTouchID;
    // A press that came while input was refused; it counts as soon as the player may play.
    struct QueuedTouch {
        Cell cell;
        Gem gem;
        int id;
    };
    std::optional<QueuedTouch> m_queuedTouch;
    Callback<const Cell&> selectGridCellCallback;
    Callback<> selectGridCellUpdateCallback;
    Ref<AudioSource> audioSource;
};
