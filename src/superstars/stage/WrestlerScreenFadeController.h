#pragma once
#include "engine/core/Callback.h"
#include "engine/scene/Component.h"

class Image;
class UITweenController;

// Covers the stage of the front end's superstars while its model changes.
class WrestlerScreenFadeController : public Component {
    COMPONENT(WrestlerScreenFadeController, Component)
public:
    static Ref<WrestlerScreenFadeController> Instance(); // none outside the front end
    static bool HasInstance() { return bool(Instance()); }

    void ShowBlackFade(Callback<> done, bool isWhite, float duration);
    void HideBlackFade(Callback<> done, bool isWhite, float duration);
    bool IsAnimationActive() const;

    Ref<UITweenController> FadeBlackShowTween, FadeBlackHideTween;
    Ref<Image> FadePlane;

private:
    void Play(const Ref<UITweenController>& tween, Callback<> done, bool isWhite, float duration);
};
