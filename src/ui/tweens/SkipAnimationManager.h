#pragma once
#include "core/Singleton.h"

class Button;

// Lets a tap anywhere end an animation early: once for each time it is enabled.
class SkipAnimationManager : public ZQXSingleton<SkipAnimationManager> {
    COMPONENT(SkipAnimationManager, Component)
public:
    void EnableSkipAnimation(Callback<> onSkip);
    void DisableSkipAnimation();
    void OnClickSkipAnimation();

    void OnFirstFrame() override;
    void OnFrame() override;

private:
    Callback<> onSkipAnimationClick;
    Ref<Button> panel;
    bool _shouldCheckInput = false;
};
