#include "battle/preparation/PVEPrepScreenController.h"

#include "engine/core/NotBuilt.h"

DESCRIBE(PVEPrepScreenController) { SCENE("FrontEndScene"); }

Ref<PVEPrepScreenController> PVEPrepScreenController::FindStacked()
{
    NOT_BUILT();
    return nullptr;
}
void PVEPrepScreenController::DisplayWrestlerSlots(const Ptr<WrestlerItem>&, int, bool, bool) { NOT_BUILT(); }
