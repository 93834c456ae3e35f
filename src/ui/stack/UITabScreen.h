#pragma once
#include "engine/core/Callback.h"
#include "engine/scene/Component.h"

class ScreenInfo;
class UITweenController;

// The content of a tab. It is made when its tab opens and destroyed when the player has left it.
class UITabScreen : public Component {
    COMPONENT(UITabScreen, Component)
public:
    virtual void Setup() {}
    virtual void Cleanup() {}
    virtual void Populate(Ptr<ScreenInfo> info) {}
    virtual void OnIntroFinished() {}

    void Intro();
    void Outro(Callback<> onFinished);
    bool AnyTweenPlaying() const;

    Ref<UITweenController> introTween, outroTween;
};
