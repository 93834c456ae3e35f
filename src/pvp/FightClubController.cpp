#include "pvp/FightClubController.h"
#include "engine/core/NotBuilt.h"

DESCRIBE(FightClubController) {}

bool FightClubController::CheckAndShowWarning(MenuType, const Ptr<ScreenInfo>&)
{
    NOT_BUILT();
    return false;
}
bool FightClubController::HoldsUnsavedLineup() const
{
    NOT_BUILT();
    return false;
}
void FightClubController::LeaveThen(Callback<> done)
{
    NOT_BUILT();
    done();
}
