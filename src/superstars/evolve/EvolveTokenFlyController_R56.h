#pragma once
#include "engine/animation/Animator.h"

class Image;
class InventoryTileScript;
class RectTransform;

// The card of a token when a superstar gets his sixth star. It flies off to one side.
class EvolveTokenFlyController_R56 : public Component {
    COMPONENT(EvolveTokenFlyController_R56, Component)
public:
    void Setup(const Ref<InventoryTileScript>& tile);
    void Fly(bool turnLeft);

    Ref<Animator> animator;
    Ref<RectTransform> tokenRoot;
    Ref<Image> tokenIcon;
    Ref<SceneObject> shardFrame;
};

// On the states in which it flies: reports that it has landed.
class EvolveTokenFlyAnimSmb : public StateBehaviour {
    COMPONENT(EvolveTokenFlyAnimSmb, StateBehaviour)
public:
    void OnStateExit(Animator& animator, const StateInfo&, int) override;
};
