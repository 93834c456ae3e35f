#pragma once
#include "engine/animation/Animator.h"
#include "superstars/Forward.h"

class Image;
class Text;

// The badge with the number of stars, from six on: the old number turns into the new one.
class StarBurstingController_R56 : public Component {
    COMPONENT(StarBurstingController_R56, Component)
public:
    void Setup(const Ptr<WrestlerItem>& current, const Ptr<WrestlerItem>& next, bool activeStar1, bool activeStar2, bool needClone);
    void ChangeStarRoot(Vector3 position, Vector3 scale);
    void PlayAnim();       // after an evolution
    void PlayFusingAnim(); // after a fusion, or when a hollow star is filled

    Ref<SceneObject> root;
    Ref<Animator> anim;
    Ref<Image> currentStarImg, newStarImg;
    Ref<Text> currentStarTxt, newStarTxt;
    bool isFusing = false;
    Ref<SceneObject> starClone; // the old star, large, until it bursts
};

// On states of the badge, of token cards and of the flying stars: what has played stays as it is.
class StarBurstingAnimSmb : public StateBehaviour {
    COMPONENT(StarBurstingAnimSmb, StateBehaviour)
public:
    void OnStateExit(Animator& animator, const StateInfo&, int) override;
};
class Evolve6StarsFlyAnimSmb : public StateBehaviour {
    COMPONENT(Evolve6StarsFlyAnimSmb, StateBehaviour)
public:
    void OnStateExit(Animator& animator, const StateInfo&, int) override;
};
