#include "battle/session/BattleIdlePopupScreen_R50.h"

#include "engine/core/NotBuilt.h"

DESCRIBE(BattleIdlePopupScreen_R50) {}

void BattleIdlePopupScreen_R50::Setup() { NOT_BUILT(); }
