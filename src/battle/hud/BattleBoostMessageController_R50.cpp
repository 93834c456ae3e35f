#include "battle/hud/BattleBoostMessageController_R50.h"
#include "engine/core/NotBuilt.h"

DESCRIBE(BattleBoostMessageController_R50) {}

void BattleBoostMessageController_R50::SetBuffData_R50() { NOT_BUILT(); }
void BattleBoostMessageController_R50::AddEffetExtraTurn(PlayerType, bool) { NOT_BUILT(); }
void BattleBoostMessageController_R50::UpdateSuppressionStatus(const PlayerState&) { NOT_BUILT(); }
