#include "battle/session/AutoPlayAndSpeedUpUI_R58.h"
#include "engine/core/NotBuilt.h"

DESCRIBE(AutoPlayAndSpeedUpUI_R58) {}

void AutoPlayAndSpeedUpUI_R58::Shake() { NOT_BUILT(); }
void AutoPlayAndSpeedUpUI_R58::CallAutoPlayLogic(bool) { NOT_BUILT(); }
void AutoPlayAndSpeedUpUI_R58::TurnOnOffCollider(bool active) { NOT_BUILT(); }
