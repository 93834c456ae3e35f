#include "battle/hud/BattleHudControllerUI_R50.h"
#include "engine/core/NotBuilt.h"

DESCRIBE(BattleHudControllerUI_R50) { SCENE("BattleScene_R50"); }

void BattleHudControllerUI_R50::AddScore(int, bool) { NOT_BUILT(); }
void BattleHudControllerUI_R50::UpdateShieldProgressBar(int, bool) { NOT_BUILT(); }
void BattleHudControllerUI_R50::DisplayTotalBossDamage(int) { NOT_BUILT(); }
