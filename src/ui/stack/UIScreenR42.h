#pragma once
#include "ui/stack/UIScreen.h"

class Animator;

// A screen that comes and goes by states of an animator instead of tweens.
class UIScreenR42 : public UIScreen {
    COMPONENT(UIScreenR42, UIScreen)
public:
    void Setup() override {}
    void PostTween() override;
    bool RunOutroWithCallback(Callback<> done) override;
    bool RunIntroWithCallback(Callback<> done) override;

    virtual std::string AnimInName() = 0;
    virtual std::string AnimOutName() = 0;
    virtual void InroCallback(); // the animator has left the state, see PopupTransitionStateController
    virtual void OutroCallback();

    Ref<Animator> transitionAnimator;
    List<Ref<SceneObject>> activeTargetsOnShow;
    Callback<> introCallback, outroCallback;
};

class UIScreenLeftToRight : public UIScreenR42 {
    COMPONENT(UIScreenLeftToRight, UIScreenR42)
public:
    std::string AnimInName() override { return "IN_L_to_R"; }
    std::string AnimOutName() override { return "OUT_R_to_L"; }
};

class UIScreenRightToLeft : public UIScreenR42 {
    COMPONENT(UIScreenRightToLeft, UIScreenR42)
public:
    std::string AnimInName() override { return "IN_R_to_L"; }
    std::string AnimOutName() override { return "OUT_L_to_R"; }
};

class UIScreenUpToDown : public UIScreenR42 {
    COMPONENT(UIScreenUpToDown, UIScreenR42)
public:
    std::string AnimInName() override { return "IN_U_to_D"; }
    std::string AnimOutName() override { return "OUT_D_to_U"; }
};
