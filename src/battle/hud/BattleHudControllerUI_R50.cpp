#include "battle/hud/BattleHudControllerUI_R50.h"

DESCRIBE(BattleHudControllerUI_R50)
{
    SCENE("BattleScene_R50");
}
