#include "gacha/boxes/SBGMainController.h"

#include "engine/core/NotBuilt.h"
#include "engine/render/Sprite.h"

DESCRIBE(SBGMainController) {}

Routine SBGMainController::PushRoutine(Ptr<ScreenInfo> info)
{
    NOT_BUILT();
    return UIScreen::PushRoutine(info);
}
void SBGMainController::OnFocus() { UIScreen::OnFocus(); }
void SBGMainController::OnLostFocus() { UIScreen::OnLostFocus(); }
void SBGMainController::OnEnabled() {}
void SBGMainController::OnDisabled() {}
void SBGMainController::OnFrame() {}
void SBGMainController::RePopulate() { NOT_BUILT(); }
Ptr<Sprite> SBGMainController::GetEventIcon() const
{
    NOT_BUILT();
    return nullptr;
}
int SBGMainController::GetPullCount(int)
{
    NOT_BUILT();
    return 1;
}
void SBGMainController::PopulateCostUI() { NOT_BUILT(); }
void SBGMainController::OnClickGachaPull(int) { NOT_BUILT(); }
void SBGMainController::UpdateDynamicCost(const Ptr<SBGEventDetailsDataResponse>&) { NOT_BUILT(); }
