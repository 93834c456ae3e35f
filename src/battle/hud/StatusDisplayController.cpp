#include "battle/hud/StatusDisplayController.h"
#include "engine/core/NotBuilt.h"

DESCRIBE(StatusDisplayController) {}

void StatusDisplayController::ShowDamageBoostStatus(const PlayerState::DamageBoostInfo&, PlayerType) { NOT_BUILT(); }
