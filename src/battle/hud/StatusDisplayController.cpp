#include "battle/hud/StatusDisplayController.h"
#include "engine/core/NotBuilt.h"

DESCRIBE(StatusDisplayController) {}

void StatusDisplayController::ShowDamageBoostStatus(const PlayerState::DamageBoostInfo&, PlayerType) { NOT_BUILT(); }
void StatusDisplayController::ShowBleedStatusR50(const PlayerState::BleedInfo&, PlayerType, int, bool, Completion<>) { NOT_BUILT(); }
void StatusDisplayController::ShowRecurringStatusR50(const PlayerState::RecurringEffectInfo&, PlayerType, bool, Completion<>)
{
    NOT_BUILT();
}
void StatusDisplayController::ShowDamageBoostStatusR50(const PlayerState::DamageBoostInfo&, PlayerType, int, Completion<>) { NOT_BUILT(); }
