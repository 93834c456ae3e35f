/*
 * Describes the result screen to the engine, without settings of its own.
 */
#include "gacha/GachaResultController.h"

#include "engine/core/NotBuilt.h"

DESCRIBE(GachaResultController) {}

void GachaResultController::Setup() { NOT_BUILT(); }
