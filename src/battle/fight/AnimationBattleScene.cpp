#include "battle/fight/AnimationBattleScene.h"
#include "engine/core/NotBuilt.h"

DESCRIBE(AnimationBattleScene) { FIELDS(StyleController, StyleOverrideController) }

void AnimationBattleScene::Destroy() { NOT_BUILT(); }
