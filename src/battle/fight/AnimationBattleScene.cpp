#include "battle/fight/AnimationBattleScene.h"

#include "engine/animation/AnimatorController.h"
#include "engine/scene/Instantiate.h"

DESCRIBE(AnimationBattleScene) { FIELDS(StyleController, StyleOverrideController) }

void AnimationBattleScene::Destroy()
{
    Singleton::Destroy();
    DestroySoon(&GetObject());
}
