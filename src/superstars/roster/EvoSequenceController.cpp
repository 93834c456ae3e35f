#include "superstars/roster/EvoSequenceController.h"

#include "engine/core/NotBuilt.h"

DESCRIBE(EvoSequenceController) { SCENE("FrontEndScene"); }

void EvoSequenceController::HideLevelUpBanner(Callback<> done)
{
    NOT_BUILT();
    done();
}
