#include "superstars/skins/RosterSkinSelectController.h"

#include "engine/core/NotBuilt.h"
#include "ui/tweens/UITweenController.h"

DESCRIBE(RosterSkinSelectController) {}

void RosterSkinSelectController::Setup() { NOT_BUILT(); }
