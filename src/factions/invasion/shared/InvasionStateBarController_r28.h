#pragma once
#include "engine/core/DateTime.h"
#include "engine/scene/Component.h"

class Image;
class InvasionDetailData;
class Text;
class UITweenController;

// The phase of the invasion, in its colour, and how long it lasts. It hides without an invasion.
class InvasionStateBarController_r28 : public Component {
    COMPONENT(InvasionStateBarController_r28, Component)
public:
    static Ptr<InvasionDetailData> currentFactionInvasion(); // may be none
    void OnInvasionPhaseChange();
    void LoadInvasionStateUI(const Ptr<InvasionDetailData>& invasion);
    void LoadEndInTimer(DateTime end);

    void OnEnabled() override;
    void OnAppPause(bool paused) override;

    Ref<UITweenController> ShowTween, HideTween; // may be missing

private:
    void ShowTime();
    void OnSecond();

    Ref<SceneObject> RootContent, Timer;
    Ref<Image> StateBackground;
    Ref<Text> ValTimer, ValInvasionState;
    DateTime m_end; // not set: no countdown
};
