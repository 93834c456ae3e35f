#include "battle/hud/BattleVFXContainerScript.h"

DESCRIBE(BattleVFXContainerScript) { TEMPLATE("VFX/BattleVFX_Container"); }
