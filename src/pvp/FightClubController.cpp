#include "pvp/FightClubController.h"

#include "app/home/MenuType.h"
#include "engine/core/NotBuilt.h"

DESCRIBE(FightClubController) {}

Routine FightClubController::PushRoutine(Ptr<ScreenInfo> info) { return UIScreen::PushRoutine(info); }
Routine FightClubController::PopRoutine() { return UIScreen::PopRoutine(); }
void FightClubController::OnFocus() { UIScreen::OnFocus(); }
void FightClubController::OnEnabled() {}
void FightClubController::Back() { UIScreen::Back(); }

void FightClubController::ShowLineUp(bool) { NOT_BUILT(); }
void FightClubController::LeaveFor(MenuType) { NOT_BUILT(); }
void FightClubController::ResetPostLeaveActions() { NOT_BUILT(); }
bool FightClubController::CheckAndShowWarning(MenuType, const Ptr<ScreenInfo>&)
{
    NOT_BUILT();
    return false;
}
bool FightClubController::CheckForWarning() const
{
    NOT_BUILT();
    return false;
}
void FightClubController::Back(Callback<> left, bool)
{
    NOT_BUILT();
    left();
}
