#include "battle/board/PZGameBoardUI_R50.h"

#include "battle/board/PZGameBlockUI_R50.h"
#include "battle/board/PZGameGridCellUI_R50.h"
#include "battle/rules/GemData.h"
#include "engine/core/NotBuilt.h"

DESCRIBE(PZGameBoardUI_R50) { SCENE("BattleScene_R50"); }

PZGameBoardUI_R50::Cell PZGameBoardUI_R50::GetGridCell(int column, int row) const
{
    NOT_BUILT();
    return {};
}
float PZGameBoardUI_R50::GetBlockX(int column) const
{
    NOT_BUILT();
    return {};
}
float PZGameBoardUI_R50::GetBlockY(int row) const
{
    NOT_BUILT();
    return {};
}
float PZGameBoardUI_R50::GetScreenHeightInWorldUnits() const
{
    NOT_BUILT();
    return {};
}
bool PZGameBoardUI_R50::IsGridCellEmpty(int row, int column) const
{
    NOT_BUILT();
    return {};
}
std::string PZGameBoardUI_R50::GetGridCellID(const Cell& cell)
{
    NOT_BUILT();
    return {};
}
void PZGameBoardUI_R50::Setup() { NOT_BUILT(); }
void PZGameBoardUI_R50::Reset() { NOT_BUILT(); }
PZGameBoardUI_R50::Gem PZGameBoardUI_R50::SpawnBlock(const NewGem& wanted)
{
    NOT_BUILT();
    return {};
}
Ptr<GemData> PZGameBoardUI_R50::ChooseRandomGemData(const List<GemType>& except, bool colorOnly, bool easyPin, bool ignoreWeights)
{
    NOT_BUILT();
    return {};
}
void PZGameBoardUI_R50::AddBlock(const Gem& gem) { NOT_BUILT(); }
void PZGameBoardUI_R50::RemoveBlock(const PZGameBlockUI_R50& gem) { NOT_BUILT(); }
void PZGameBoardUI_R50::SetupBlockSprites() { NOT_BUILT(); }
int PZGameBoardUI_R50::GetBlockCount(GemType type, bool useMultipliers, int ownerIndex) const
{
    NOT_BUILT();
    return {};
}
int PZGameBoardUI_R50::GetBlocksCountByGemType(GemType type) const
{
    NOT_BUILT();
    return {};
}
PZGameBoardUI_R50::Gem PZGameBoardUI_R50::FindBlock(GemType type) const
{
    NOT_BUILT();
    return {};
}
List<PZGameBoardUI_R50::Gem> PZGameBoardUI_R50::GetModifiedGems(GemModifier modifier, int ownerIndex) const
{
    NOT_BUILT();
    return {};
}
List<GemType> PZGameBoardUI_R50::GetSubmissionGemTypes() const
{
    NOT_BUILT();
    return {};
}
bool PZGameBoardUI_R50::HasGemModifierOnBoard(GemModifier modifier, int playerIndex) const
{
    NOT_BUILT();
    return {};
}
bool PZGameBoardUI_R50::HasGemColorOnBoard(GemType type) const
{
    NOT_BUILT();
    return {};
}
std::string PZGameBoardUI_R50::GetGemBoardStrings() const
{
    NOT_BUILT();
    return {};
}
float PZGameBoardUI_R50::GetPlayerTurnColorScale(int playerIndex) const
{
    NOT_BUILT();
    return {};
}
void PZGameBoardUI_R50::SwapBlocks(const Cell& a, const Cell& b, bool instant) { NOT_BUILT(); }
void PZGameBoardUI_R50::MoveBlockTo(const Gem& gem, const Cell& cell, float speed) { NOT_BUILT(); }
void PZGameBoardUI_R50::MovingAnimation(const Gem& gem) { NOT_BUILT(); }
bool PZGameBoardUI_R50::IsDoneMovingBlocks()
{
    NOT_BUILT();
    return {};
}
bool PZGameBoardUI_R50::IsDoneDroppingBlocks() const
{
    NOT_BUILT();
    return {};
}
bool PZGameBoardUI_R50::DropBlock_R50(const Gem& gem, int column, int row, bool shouldSkipAnim)
{
    NOT_BUILT();
    return {};
}
PZGameBoardUI_R50::Gem PZGameBoardUI_R50::SpawnBlock_R50(int column, int row, int spawnRow, const std::string& gemID, bool shouldSkipAnim)
{
    NOT_BUILT();
    return {};
}
void PZGameBoardUI_R50::FindDeepestCellInEachCollumn() { NOT_BUILT(); }
void PZGameBoardUI_R50::OnBeginTurn() { NOT_BUILT(); }
void PZGameBoardUI_R50::OnEndTurn(bool matched) { NOT_BUILT(); }
void PZGameBoardUI_R50::FlipGems(int playerIndex) { NOT_BUILT(); }
void PZGameBoardUI_R50::CancelFlipGems() { NOT_BUILT(); }
bool PZGameBoardUI_R50::IsFlippingGems() const
{
    NOT_BUILT();
    return {};
}
void PZGameBoardUI_R50::FillBoard_R50(const std::string& data, Callback<> done) { NOT_BUILT(); }
void PZGameBoardUI_R50::ShuffleByFillBoard_R50() { NOT_BUILT(); }
void PZGameBoardUI_R50::RandomizeBlocks(const std::string& data, Completion<> done) { NOT_BUILT(); }
void PZGameBoardUI_R50::SetGemModifier_R50(const std::string& data, Completion<> done) { NOT_BUILT(); }
void PZGameBoardUI_R50::SetGemModifier_SkillRuneCreateGemMod_R50(const std::string& data, Completion<> done) { NOT_BUILT(); }
void PZGameBoardUI_R50::UpdateGemModCounter(const std::string& data, Completion<> done) { NOT_BUILT(); }
void PZGameBoardUI_R50::DoModifyCountdown(const std::string& data, Completion<> done) { NOT_BUILT(); }
void PZGameBoardUI_R50::SpawnSCGOnTurnVFX(const std::string& data, Completion<> done) { NOT_BUILT(); }
void PZGameBoardUI_R50::SpawnSCGOnEndVFX(const std::string& data, Completion<> done) { NOT_BUILT(); }
void PZGameBoardUI_R50::UpdateRealtimeGemDamage(const std::string& data, Completion<> done) { NOT_BUILT(); }
void PZGameBoardUI_R50::CreateRandomGemColorEvent(const std::string& data, Completion<> done) { NOT_BUILT(); }
void PZGameBoardUI_R50::BreakGemModifierEvent(const std::string& data, Completion<> done) { NOT_BUILT(); }
void PZGameBoardUI_R50::CreateRandomGem(const List<Ptr<BuffData>>& requests) { NOT_BUILT(); }
void PZGameBoardUI_R50::RemoveOpponentGemModifier() { NOT_BUILT(); }
void PZGameBoardUI_R50::DestroyBlock_R50(const std::string& data, Completion<> done) { NOT_BUILT(); }
void PZGameBoardUI_R50::DoSwapRandomColorGem(const std::string& data, Completion<> done) { NOT_BUILT(); }
void PZGameBoardUI_R50::DoSetGemOwner(const std::string& data, Completion<> done) { NOT_BUILT(); }
void PZGameBoardUI_R50::DoAISelectGridCell(const std::string& data, Completion<> done) { NOT_BUILT(); }
void PZGameBoardUI_R50::DoSwapColumn(const std::string& data, Completion<> done) { NOT_BUILT(); }
void PZGameBoardUI_R50::DoSwapRow(const std::string& data, Completion<> done) { NOT_BUILT(); }
void PZGameBoardUI_R50::DoDestroyStampsOnBoard(const std::string& data, Completion<> done) { NOT_BUILT(); }
void PZGameBoardUI_R50::DoInstantiateGemMatchFX(const std::string& data, Completion<> done) { NOT_BUILT(); }
void PZGameBoardUI_R50::ShowGemHintCallback(const std::string& data, Completion<> done) { NOT_BUILT(); }
void PZGameBoardUI_R50::ShowHintNow() { NOT_BUILT(); }
void PZGameBoardUI_R50::ResetHintDelay() { NOT_BUILT(); }
bool PZGameBoardUI_R50::ForcePlayMove(int column1, int row1, int column2, int row2, bool onlyFirstCell)
{
    NOT_BUILT();
    return {};
}
void PZGameBoardUI_R50::CancelForcedMove() { NOT_BUILT(); }
List<PZGameBoardUI_R50::Cell> PZGameBoardUI_R50::NewbieModularForcePlayMove(
    int column1, int row1, int column2, int row2, bool onlyFirstCell)
{
    NOT_BUILT();
    return {};
}
void PZGameBoardUI_R50::NewbieModularCancelForcedMove() { NOT_BUILT(); }
void PZGameBoardUI_R50::HighlightTutorialGridCells(bool highlight, const List<Cell>& cells) { NOT_BUILT(); }
void PZGameBoardUI_R50::ShowDim() { NOT_BUILT(); }
void PZGameBoardUI_R50::HideDim() { NOT_BUILT(); }
void PZGameBoardUI_R50::UpdateGemsOrder(const List<Cell>& cells) { NOT_BUILT(); }
void PZGameBoardUI_R50::SwapBlocksFTUE(const Cell& a, const Cell& b, float speed) { NOT_BUILT(); }
void PZGameBoardUI_R50::CancelSwapBlockFTUE(const Cell& a, const Cell& b, const List<GemType>& gemTypes, const List<Vector3>& positions)
{
    NOT_BUILT();
}
void PZGameBoardUI_R50::NextTutorialStepAfterUsingMove() { NOT_BUILT(); }
void PZGameBoardUI_R50::QueueForcePickGridCell(int column, int row) { NOT_BUILT(); }
PZGameBoardUI_R50::Cell PZGameBoardUI_R50::GetForcePickedGridCell()
{
    NOT_BUILT();
    return {};
}
int PZGameBoardUI_R50::PickRandomGridCellIndex(const List<Cell>& cells)
{
    NOT_BUILT();
    return {};
}
void PZGameBoardUI_R50::OnSwapBlocks(const Cell& a, const Cell& b) { NOT_BUILT(); }
void PZGameBoardUI_R50::OnCreated() { Singleton::OnCreated(); }
void PZGameBoardUI_R50::OnFrame() {}
