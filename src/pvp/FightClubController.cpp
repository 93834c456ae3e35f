#include "pvp/FightClubController.h"
#include "engine/core/NotBuilt.h"

DESCRIBE(FightClubController) {}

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

void FightClubController::Setup() { NOT_BUILT(); }
