#pragma once
#include "core/Singleton.h"

class AnimatorController;

// Holds the controllers that all superstars of a battle share. The fight driver makes it.
class AnimationBattleScene : public Singleton<AnimationBattleScene> {
    COMPONENT(AnimationBattleScene, Singleton<AnimationBattleScene>)
public:
    void Destroy(); // with its object

    Ptr<AnimatorController> StyleController;
    Ptr<AnimatorController> StyleOverrideController; // the battle makes one copy for all models
};
