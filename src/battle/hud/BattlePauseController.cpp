#include "battle/hud/BattlePauseController.h"
#include "engine/core/NotBuilt.h"

DESCRIBE(BattlePauseControllerLoader) { SCENE("BattleScene_R50"); }
DESCRIBE(BattlePauseController) {}

Ref<BattlePauseController> BattlePauseController::Instance() { return BattlePauseControllerLoader::Find(); }

void BattlePauseController::ShowPauseMenu() { NOT_BUILT(); }
void BattlePauseController::HidePauseMenu() { NOT_BUILT(); }
void BattlePauseController::ClosePauseMenu() { NOT_BUILT(); }
void BattlePauseController::DestroyPauseMenu() { NOT_BUILT(); }
void BattlePauseController::SetSfxVolume(float) { NOT_BUILT(); }
void BattlePauseController::SetMusicVolume(float) { NOT_BUILT(); }
void BattlePauseController::OnClickQuitBattle() { NOT_BUILT(); }
void BattlePauseController::OnClickStay() { NOT_BUILT(); }
void BattlePauseController::OnClickGiveUpBoss() { NOT_BUILT(); }
void BattlePauseController::OnClickGiveUpPVP() { NOT_BUILT(); }
void BattlePauseController::OnClickExit() { NOT_BUILT(); }
void BattlePauseController::OnClicResume() { NOT_BUILT(); }
void BattlePauseController::OnClickScoreTab() { NOT_BUILT(); }
void BattlePauseController::OnClickAttributeTab() { NOT_BUILT(); }
void BattlePauseController::OnClickSpecialTab() { NOT_BUILT(); }
void BattlePauseController::SwitchRuleTap(const std::string&) { NOT_BUILT(); }
bool BattlePauseController::IsActiveStipulation() { return false; }
bool BattlePauseController::IsActiveAttributeScaling() { return false; }
