#include "battle/board/BattleScoreProgressHUD_R49.h"

#include "engine/core/NotBuilt.h"

DESCRIBE(BattleScoreProgressHUD_R49) {}

void BattleScoreProgressHUD_R49::Init() { NOT_BUILT(); }
void BattleScoreProgressHUD_R49::AddScore(int, bool) { NOT_BUILT(); }
