#include "campaign/MapCylinderStackController.h"
#include "campaign/ChapterData.h"
#include "engine/core/NotBuilt.h"

DESCRIBE(MapCylinderStackController) {}

void MapCylinderStackController::RestoreMapPortraits() { NOT_BUILT(); }
void MapCylinderStackController::OnCloseNotMeetRequirementScreen() { NOT_BUILT(); }
Routine MapCylinderStackController::PushRoutine(Ptr<ScreenInfo> info)
{
    NOT_BUILT();
    return nullptr;
}
Routine MapCylinderStackController::PopRoutine()
{
    NOT_BUILT();
    return nullptr;
}
void MapCylinderStackController::Back() { NOT_BUILT(); }
void MapCylinderStackController::OnFocus() { NOT_BUILT(); }
