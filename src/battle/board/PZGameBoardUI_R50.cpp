#include "battle/board/PZGameBoardUI_R50.h"

DESCRIBE(PZGameBoardUI_R50) { SCENE("BattleScene_R50"); }
