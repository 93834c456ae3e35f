#include "battle/fight/SSBattleAnimationManager_R50.h"
#include "engine/core/NotBuilt.h"

DESCRIBE(SSBattleAnimationManager_R50) { SCENE("BattleScene_R50"); }

void SSBattleAnimationManager_R50::DoPlayMoveSlot(const std::string&, Completion<>) { NOT_BUILT(); }
void SSBattleAnimationManager_R50::DoPlayAttackAnimation(const std::string&, Completion<>) { NOT_BUILT(); }
void SSBattleAnimationManager_R50::DoPinPlayer(const std::string&, Completion<>) { NOT_BUILT(); }
void SSBattleAnimationManager_R50::DoPlayPinKickoutAnimation(const std::string&, Completion<>) { NOT_BUILT(); }
void SSBattleAnimationManager_R50::DoPlayPremove(const std::string&, Completion<>) { NOT_BUILT(); }
void SSBattleAnimationManager_R50::PlayBossAnimation(const std::string&, Completion<>) { NOT_BUILT(); }
void SSBattleAnimationManager_R50::PlayBossBreakerAnimation(const std::string&, Completion<>) { NOT_BUILT(); }
void SSBattleAnimationManager_R50::PlayBossEliminationAnimation(const std::string&, Completion<>) { NOT_BUILT(); }
