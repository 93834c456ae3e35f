#include "battle/board/BattleMessageController_R33.h"

DESCRIBE(BattleMessageController_R33) {}
