#include "battle/preparation/PVEPrepScreenController.h"

#include "engine/core/NotBuilt.h"
#include "superstars/model/WrestlerItem.h"

DESCRIBE(PVEPrepScreenController) { SCENE("FrontEndScene"); }

Ptr<WrestlerItem> PVEPrepScreenController::BuildOpponentWrestler(const QuestLoadoutData& loadout, double health)
{
    return New<WrestlerItem>(loadout, health);
}

Ref<PVEPrepScreenController> PVEPrepScreenController::FindStacked()
{
    NOT_BUILT();
    return nullptr;
}
void PVEPrepScreenController::DisplayWrestlerSlots(const Ptr<WrestlerItem>&, int, bool, bool) { NOT_BUILT(); }
