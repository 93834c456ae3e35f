#include "superstars/trainers/BreakTrainerController_R45.h"

#include "engine/core/NotBuilt.h"

DESCRIBE(BreakTrainerController_R45) {}

void BreakTrainerController_R45::ShowBreakTrainerPopup(
    const Ptr<WrestlerItem>&, const Ptr<WrestlerItem>&, bool, Callback<>, Callback<> cancelled)
{
    NOT_BUILT();
    cancelled();
}
