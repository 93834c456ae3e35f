#include "factions/feud/FactionFeudOpponentSelectionController.h"

#include "engine/core/NotBuilt.h"

DESCRIBE(FactionFeudOpponentSelectionController) {}

void FactionFeudOpponentSelectionController::onClickNext() { NOT_BUILT(); }
