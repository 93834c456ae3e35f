#include "battle/hud/BattleMessagesController.h"
#include "engine/core/NotBuilt.h"

DESCRIBE(BattleMessagesLoader) { SCENE("BattleScene_R50"); }
DESCRIBE(BattleMessagesController) {}

Ref<BattleMessagesController> BattleMessagesController::Instance() { return BattleMessagesLoader::Find(); }

void BattleMessagesController::ShowBannerPowerMove(bool) { NOT_BUILT(); }
void BattleMessagesController::HideBannerPowerMove() { NOT_BUILT(); }
void BattleMessagesController::SetPowerMoveText(const std::string&) { NOT_BUILT(); }
void BattleMessagesController::PlayPlayerSwitch() { NOT_BUILT(); }
void BattleMessagesController::PlayExtraTurn() { NOT_BUILT(); }
void BattleMessagesController::PlayWildCard() { NOT_BUILT(); }
void BattleMessagesController::PlayReshuffle() { NOT_BUILT(); }
void BattleMessagesController::ShowSubmission() { NOT_BUILT(); }
void BattleMessagesController::ShowSubmissionBreak() { NOT_BUILT(); }
void BattleMessagesController::ShowNewOpponent() { NOT_BUILT(); }
void BattleMessagesController::ShowOpponentTakingTurn() { NOT_BUILT(); }
void BattleMessagesController::HideOpponentTakingTurn() { NOT_BUILT(); }
void BattleMessagesController::ShowOpponentTurnBanner(bool) { NOT_BUILT(); }
void BattleMessagesController::PlayTextFX(int, int, bool, int, Completion<>) { NOT_BUILT(); }
void BattleMessagesController::EndTextFX() { NOT_BUILT(); }
void BattleMessagesController::ForceEnd() { NOT_BUILT(); }
