#include "battle/session/AutoPlayAndSpeedUpUI_R58.h"
#include "engine/core/NotBuilt.h"

DESCRIBE(AutoPlayAndSpeedUpUI_R58) {}

void AutoPlayAndSpeedUpUI_R58::Shake() { NOT_BUILT(); }
void AutoPlayAndSpeedUpUI_R58::CallAutoPlayLogic(bool) { NOT_BUILT(); }
void AutoPlayAndSpeedUpUI_R58::SetUpForAutoplay(const Ptr<PlayerAutoPlayInfo>&, DisplayType) { NOT_BUILT(); }
void AutoPlayAndSpeedUpUI_R58::SetUpForSpeedup(const Ptr<PlayerSpeedUpInfo>&, DisplayType) { NOT_BUILT(); }
void AutoPlayAndSpeedUpUI_R58::OnClickButton() { NOT_BUILT(); }
void AutoPlayAndSpeedUpUI_R58::TurnOnOffCollider(bool) { NOT_BUILT(); }
