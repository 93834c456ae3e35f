#include "superstars/roster/WrestlerScreenFadeController.h"

#include "engine/core/NotBuilt.h"

DESCRIBE(WrestlerScreenFadeController) {}

void WrestlerScreenFadeController::ShowBlackFade(Callback<> done, bool, float)
{
    NOT_BUILT();
    done();
}
