#include "battle/hud/BattleHudControllerUI_R50.h"

#include "engine/core/NotBuilt.h"

void BattleHudControllerUI_R50::ShowGemInfo(const Cell& cell) { NOT_BUILT(); }
void BattleHudControllerUI_R50::HideGemInfo() { NOT_BUILT(); }
void BattleHudControllerUI_R50::ShowReshuffleMessage() { NOT_BUILT(); }
