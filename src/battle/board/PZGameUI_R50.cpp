#include "battle/board/PZGameUI_R50.h"

#include "battle/board/PZGameBlockUI_R50.h"
#include "battle/board/PZGameGridCellUI_R50.h"
#include "engine/core/NotBuilt.h"

DESCRIBE(PZGameUI_R50) { SCENE("BattleScene_R50"); }

void PZGameUI_R50::SwapBack(const std::string& data, Completion<> done, bool isInvalid) { NOT_BUILT(); }
void PZGameUI_R50::StartGame(Completion<> done) { NOT_BUILT(); }
void PZGameUI_R50::PauseGame(bool paused) { NOT_BUILT(); }
void PZGameUI_R50::StopGame() { NOT_BUILT(); }
void PZGameUI_R50::OnBeginTurn() { NOT_BUILT(); }
void PZGameUI_R50::ResetCalculations() { NOT_BUILT(); }
void PZGameUI_R50::SetPuzzleState(PuzzleState state) { NOT_BUILT(); }
void PZGameUI_R50::SelectGridCell(Callback<const Cell&> picked, Callback<> everyFrame) { NOT_BUILT(); }
void PZGameUI_R50::CancelSelectGridCell() { NOT_BUILT(); }
void PZGameUI_R50::OnGridCellPress(const Cell& cell, bool pressed, int touchID) { NOT_BUILT(); }
void PZGameUI_R50::OnGridCellDrag(const Cell& cell, int touchID) { NOT_BUILT(); }
void PZGameUI_R50::OnGridCellDragOver(const Cell& dragged, const Cell& target, int touchID) { NOT_BUILT(); }
void PZGameUI_R50::OnGridCellDragEnd(const Cell& cell) { NOT_BUILT(); }
void PZGameUI_R50::OnGridCellClick(const Cell& cell) { NOT_BUILT(); }
void PZGameUI_R50::UndoInvalidSwap(const std::string& data, Completion<> done) { NOT_BUILT(); }
void PZGameUI_R50::OnFillBoard(const std::string& boardData, Completion<> done) { NOT_BUILT(); }
void PZGameUI_R50::OnRestoreGemBoard(const std::string& boardData, Completion<> done) { NOT_BUILT(); }
void PZGameUI_R50::OnDropBlock(const std::string& data, Completion<> done) { NOT_BUILT(); }
void PZGameUI_R50::OnSpawnBlock(const std::string& data, Completion<> done) { NOT_BUILT(); }
void PZGameUI_R50::OnSwapBlockForShuffe(const std::string& data, Completion<> done) { NOT_BUILT(); }
void PZGameUI_R50::OnMatchDirection(const std::string& data, Completion<> done) { NOT_BUILT(); }
void PZGameUI_R50::TriggerSnowfallGemModEffect(const std::string& data, Completion<> done) { NOT_BUILT(); }
PZGameUI_R50::Cell PZGameUI_R50::ParseGridCell(std::string_view column, std::string_view row) const
{
    NOT_BUILT();
    return {};
}
GemType PZGameUI_R50::GetRandomGemType(GemType except) const
{
    NOT_BUILT();
    return {};
}
bool PZGameUI_R50::WildcardMatch(std::string_view text, std::string_view pattern)
{
    NOT_BUILT();
    return {};
}
float PZGameUI_R50::GUIScale()
{
    NOT_BUILT();
    return {};
}
bool PZGameUI_R50::SkipsAnimations()
{
    NOT_BUILT();
    return {};
}
void PZGameUI_R50::OnCreated() { Singleton::OnCreated(); }
void PZGameUI_R50::OnFirstFrame() {}
void PZGameUI_R50::OnFrame() {}
void PZGameUI_R50::OnDestroyed() { Singleton::OnDestroyed(); }
