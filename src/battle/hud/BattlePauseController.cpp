#include "battle/hud/BattlePauseController.h"

DESCRIBE(BattlePauseController) { SCENE("BattleScene_R50"); }
