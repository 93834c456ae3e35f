#include "campaign/PVECircuitSelectController.h"
#include "campaign/ChapterData.h"
#include "campaign/CircuitTileCell.h"
#include "engine/core/NotBuilt.h"

DESCRIBE(PVECircuitSelectController) {}

void PVECircuitSelectController::SelectCircuitTile(const Ptr<CircuitTileCell>& cell, bool byDeepLink) { NOT_BUILT(); }
void PVECircuitSelectController::SkipToMap(const CircuitTileCell& cell) { NOT_BUILT(); }
void PVECircuitSelectController::SetLastSelectedLeague(const Ptr<ChapterData>& chapter) { NOT_BUILT(); }
void PVECircuitSelectController::SetBookUnlockSequence(const std::string& bookId) { NOT_BUILT(); }
void PVECircuitSelectController::SetBookCompleteSequence(const std::string& chapterId) { NOT_BUILT(); }
void PVECircuitSelectController::StartLeagueNotActiveSequence() { NOT_BUILT(); }
Ptr<CircuitTileCell> PVECircuitSelectController::GetCircuitCell(std::string_view key) const
{
    NOT_BUILT();
    return {};
}
bool PVECircuitSelectController::CenteringPanel(std::string_view key)
{
    NOT_BUILT();
    return {};
}
Ref<SceneObject> PVECircuitSelectController::GetCircuitObject(std::string_view key) const
{
    NOT_BUILT();
    return {};
}
void PVECircuitSelectController::OnClickBack() { NOT_BUILT(); }
void PVECircuitSelectController::MenuShowFunc() { NOT_BUILT(); }
void PVECircuitSelectController::MenuHideFunc() { NOT_BUILT(); }
Routine PVECircuitSelectController::PushRoutine(Ptr<ScreenInfo> info)
{
    NOT_BUILT();
    return nullptr;
}
void PVECircuitSelectController::PostTween() { NOT_BUILT(); }
void PVECircuitSelectController::Back() { NOT_BUILT(); }
void PVECircuitSelectController::OnFocus() { NOT_BUILT(); }
void PVECircuitSelectController::OnFocusAfterClickBack() { NOT_BUILT(); }
