#pragma once
#include "battle/rules/Enums.h"
#include "core/Singleton.h"
#include "engine/core/Completion.h"
#include "engine/core/List.h"
#include "engine/core/Map.h"
#include "engine/core/Math.h"
#include "engine/core/Routine.h"

class AudioClip;
class BuffData;
class GemData;
class GemMatchLogic_R50;
class PZGameBlockUI_R50;
class PZGameGridCellUI_R50;
enum class BlockColorMatchType : int;

ENUM(MatchDirection, None = 0, Horizontal, Vertical)

// The board of gems as it is shown: cells in columns from the left and rows from the top, and the gems in them. The battle server
// decides what lies where; the board shows it.
class PZGameBoardUI_R50 : public Singleton<PZGameBoardUI_R50> {
    COMPONENT(PZGameBoardUI_R50, Singleton<PZGameBoardUI_R50>)
public:
    using Cell = Ref<PZGameGridCellUI_R50>;
    using Gem = Ref<PZGameBlockUI_R50>;

    // ---- Cells
    Cell GetGridCell(int column, int row) const; // none outside the board
    int GetGridCellIndex(int column, int row) const { return column + row * gridWidth; }
    int GetGridRow(int index) const { return index / gridWidth; }
    int GetGridColumn(int index) const { return index % gridWidth; }
    // Where the middle of a cell lies, seen from the board's, in the world. Rows above the board are below 0.
    float GetBlockX(int column) const;
    float GetBlockY(int row) const;
    float GetScreenHeightInWorldUnits() const;
    bool IsGridCellEmpty(int row, int column) const; // there, shown, without a gem
    static std::string GetGridCellID(const Cell& cell);
    static std::string GetSwapID(const Cell& a, const Cell& b) { return GetGridCellID(a) + "," + GetGridCellID(b); }

    // ---- Making it
    void Setup(); // anew, without gems
    // A gem in a cell that begins at another place of the world and falls from there. By the row of the gem table, or by a colour
    // alone. None when there is no such row.
    struct NewGem {
        int column = 0, row = 0;
        float x = 0, y = 0;
        std::string gemID;
        std::optional<GemType> color;
        bool isFreeze = false;
        bool shouldSkipAnim = false;
    };
    Gem SpawnBlock(const NewGem& wanted);
    // By weight, as the gem table and the running battle have it. None when nothing is left to choose from.
    static Ptr<GemData> ChooseRandomGemData(
        const List<GemType>& except, bool colorOnly = false, bool easyPin = false, bool ignoreWeights = false);
    void AddBlock(const Gem& gem);
    void RemoveBlock(const PZGameBlockUI_R50& gem);
    void SetupBlockSprites();
    void ResetModGemSprite(); // of gems whose picture tells a number

    // ---- Questions. An owner below 0 counts every gem, another one its own and those without an owner.
    int GetBlockCount() const { return blocks.Count(); }
    int GetBlockCount(GemType type, BlockColorMatchType rule, bool useMultipliers = false, int ownerIndex = -1) const;
    int GetBlocksCountByGemType(GemType type) const;
    Gem FindBlock(GemType type) const;
    // By the names of their objects, see PZGameUI_R50::WildcardMatch.
    int GetBlockCount(std::string_view name) const;
    Gem FindBlock(std::string_view name) const;
    int GetModifiedGemCount(GemModifier modifier, int ownerIndex) const { return GetModifiedGems(modifier, ownerIndex).Count(); }
    List<Gem> GetModifiedGems(GemModifier modifier, int ownerIndex) const; // without those that are on their way out
    List<GemType> GetSubmissionGemTypes() const;
    bool HasGemModifierOnBoard(GemModifier modifier, int playerIndex) const;
    bool HasGemColorOnBoard(GemType type) const;
    std::string GetGemBoardStrings() const;               // for logs
    float GetPlayerTurnColorScale(int playerIndex) const; // how bright gems are in that side's turn; below 0: in the present one

    // ---- Moving gems. A speed is a share of the rest in each step of physics; below 0 means at once.
    void SwapBlocks(const Cell& a, const Cell& b, bool instant);
    void SwapBlocks(int column1, int row1, int column2, int row2); // their cells alone; nothing moves
    // The same for cells in records of matches, and the swap that has led to these.
    void SwapGridCells(const List<Ptr<GemMatchLogic_R50>>& matches, int column1, int row1, int column2, int row2) const;
    void SetupGemMatch(const List<Ptr<GemMatchLogic_R50>>& matches, int column1, int row1, int column2, int row2) const;
    void MoveBlockTo(const Gem& gem, const Cell& cell, float speed); // the gem's former cell keeps it: callers detach it first
    void MovingAnimation(const Gem& gem);
    bool IsDoneMovingBlocks();
    bool IsDoneDroppingBlocks() const;
    bool DropBlock_R50(Gem gem, int column, int row, bool shouldSkipAnim);
    Gem SpawnBlock_R50(int column, int row, int spawnRow, const std::string& gemID, bool shouldSkipAnim);
    void FindDeepestCellInEachCollumn();

    // ---- Turns
    void OnBeginTurn();
    void OnEndTurn(bool matched);
    void ClearSelectedCache() {} // kept for the turn's reset: nothing is marked on this board
    void EndDrag(bool matched) { ResetHintDelay(); }
    void FlipGems(int playerIndex); // towards the side that plays
    void CancelFlipGems();
    bool IsFlippingGems() const;

    // ---- Whole boards
    void FillBoard_R50(const std::string& data, Callback<> done);
    void ShuffleByFillBoard_R50(); // the gems leave their cells and fall out of sight
    void ClearBoard();             // they fall without leaving them
    void RandomizeBlocks(const std::string& data, Completion<> done);

    // ---- Steps of the battle server: modifiers
    void SetGemModifier_R50(const std::string& data, Completion<> done);
    void SetGemModifier_SkillRuneCreateGemMod_R50(const std::string& data, Completion<> done);
    void UpdateGemModCounter(const std::string& data, Completion<> done);
    void DoModifyCountdown(const std::string& data, Completion<> done);
    void SpawnSCGOnTurnVFX(const std::string& data, Completion<> done);
    void SpawnSCGOnEndVFX(const std::string& data, Completion<> done);
    void UpdateRealtimeGemDamage(const std::string& data, Completion<> done);
    void CreateRandomGemColorEvent(const std::string& data, Completion<> done);
    void BreakGemModifierEvent(const std::string& data, Completion<> done);
    void CreateRandomGem(const List<Ptr<BuffData>>& requests);
    void RemoveOpponentGemModifier();

    // ---- Steps of the battle server: effects that rearrange it
    void DestroyBlock_R50(const std::string& data, Completion<> done);
    void DoSwapRandomColorGem(const std::string& data, Completion<> done);
    void DoSetGemOwner(const std::string& data, Completion<> done);
    void DoAISelectGridCell(const std::string& data, Completion<> done);
    void DoSwapColumn(const std::string& data, Completion<> done);
    void DoSwapRow(const std::string& data, Completion<> done);
    void DoDestroyStampsOnBoard(const std::string& data, Completion<> done);
    void DoInstantiateGemMatchFX(const std::string& data, Completion<> done);

    // ---- Hints
    void ShowGemHintCallback(const std::string& data, Completion<> done);
    void ShowHintNow();
    void ResetHintDelay();

    // ---- Tutorials
    bool IsForcingMove() const { return bool(forcedPlayGridCell1); }
    bool ForcePlayMove(int column1, int row1, int column2, int row2, bool onlyFirstCell); // with hand and input lock
    void CancelForcedMove();
    List<Cell> NewbieModularForcePlayMove(int column1, int row1, int column2, int row2, bool onlyFirstCell); // the two cells, or none
    void NewbieModularCancelForcedMove();
    void HighlightTutorialGridCells(bool highlight, const List<Cell>& cells);
    void ShowDim();
    void HideDim();
    void UpdateGemsOrder(const List<Cell>& cells); // they are drawn over the rest
    void SwapBlocksFTUE(const Cell& a, const Cell& b, float speed);
    void CancelSwapBlockFTUE(const Cell& a, const Cell& b, const List<GemType>& gemTypes, const List<Vector3>& positions);
    void NextTutorialStepAfterUsingMove();
    void QueueForcePickGridCell(int column, int row);
    void ClearForcePickedGridCells() { forcePickedGridCells.clear(); }
    Cell GetForcePickedGridCell();
    int PickRandomGridCellIndex(const List<Cell>& cells);
    void QueueSpawnedGemType(GemType type) { gemSpawnQueue.Add(type); }
    void ClearGemSpawnQueue() { gemSpawnQueue.clear(); }
    // Gems that come once a side has made a swap in one of its turns.
    struct ForcedGemsAfterMoveInfo {
        int teamIndex = 0, turnIndex = 0;
        int col1 = 0, row1 = 0, col2 = 0, row2 = 0;
        bool reversible = false; // also the other way round
        List<GemType> spawnedGems;
    };
    void QueueForcedGemsAfterMove(ForcedGemsAfterMoveInfo info) { forcedGemsAfterMoveList.Add(std::move(info)); }
    void ClearForcedGemsAfterMoveList() { forcedGemsAfterMoveList.clear(); }
    void OnSwapBlocks(const Cell& a, const Cell& b);
    // Colours that a script asks for: that of the next pin, of the next kick-out, and of one side's new gems until it has enough.
    void ForcePin();
    void ForceBreakPin();
    void ResetForceBreakPin() { forceBreakPinGemType = GemType::None; }
    struct ForcedGemType {
        GemType type = GemType::None;
        Function<bool> isDone;
        int playerIndex = -1;
    };
    void ForceSpawnGemType(ForcedGemType forced) { forcedGemType = std::move(forced); }

    // ---- Set in the scene
    int gridWidth = 8, gridHeight = 8;
    Vector2 gridCellSpacing; // from cell to cell, in units of the canvas
    float gridCellScale = 1;
    int hiddenRowCount = 0, topRow = 0; // the first row that shows when some are hidden
    Ref<PZGameBlockUI_R50> gemTemplate;
    Ptr<AudioClip> sfxBrawlReady, snowfallBurstSound;
    bool debugShowOppTrap = false;

    List<Cell> gridCells;       // by row, then by column; some may be none
    List<Gem> blocks;           // every gem that has come and not gone yet
    int currentPlayerIndex = 0; // the side that it faces
    bool doneFillBoard = false; // set by the first turn
    bool isSwappingGem = false; // the player's swap waits for the server's answer
    bool isProcessingCountdownGem = false;
    bool isExecutingGemColorSpawnBySkillRune = false;
    static inline bool isDroppingBlocks = false; // gems wait with their falls and moves

    Cell forcedPlayGridCell1, forcedPlayGridCell2; // the swap that a tutorial asks for
    bool onlyAllowTappingOnFirstGridCell = false;
    GemType forcePinGemType = GemType::None, forceBreakPinGemType = GemType::None;
    ForcedGemType forcedGemType;
    static inline bool showLongestChain = false; // hints come at once

    void OnCreated() override;
    void OnFrame() override;

private:
    static constexpr float kSwapSpeed = 0.16f, kRandomizeSpeed = 0.24f, kAtOnce = -1;

    Cell CreateGridCell(int row, int column, float z);
    void SetupBlock(PZGameBlockUI_R50& gem, const Cell& cell, const GemData& row, const NewGem& wanted);
    void ExchangeGems(const Cell& a, const Cell& b, float speed);
    Vector2 CellCenter(int column, int row) const; // in the world
    Routine FillBoardRoutine(List<std::string> entries, Callback<> done);
    void SpawnAbove(const List<std::string>& entries, bool skips);
    void FallOut(const Gem& gem);
    void BlockReachedDestination(const Gem& gem);
    void FlipCell(int column, int row, int playerIndex);
    Routine FlipLayers(int playerIndex);
    Routine WaitForMoves(Completion<> done);
    enum class Line { Columns, Rows };
    void SwapLines(const std::string& data, Line line, Completion<> done);
    Routine ChangeColors(List<std::pair<Ptr<BuffData>, List<Cell>>> plan);
    Routine ShowSelection(std::string data, Completion<> done);

    List<Gem> movingBlocks;
    Map<int, int> DeepestCellInEachCollumn; // lowest empty row of each column
    RoutineHandle flippingGemRoutine;
    double hintStartTime = 0; // game time
    List<Cell> listGemsHint;
    List<int> forcePickedGridCells; // column, row, column, row ...
    List<GemType> gemSpawnQueue;
    List<ForcedGemsAfterMoveInfo> forcedGemsAfterMoveList;
};
