#include "battle/hud/BattleSuperstarInfoPopupController.h"

#include "engine/core/NotBuilt.h"
#include "engine/scene/Instantiate.h"

DESCRIBE(BattleSuperstarInfoPopupController) {}

void BattleSuperstarInfoPopupController::Show(const Ptr<WrestlerItem>&, bool) { NOT_BUILT(); }
void BattleSuperstarInfoPopupController::HideAndDestroy()
{
    NOT_BUILT();
    DestroySoon(&GetObject());
}
