#pragma once
#include "engine/core/Routine.h"
#include "ui/stack/UIScreen.h"

class AudioClip;
class SBGLevelBar;
class Text;
class UITweenController;

// Counts the points of a draw into the box's level. Parameters: "pointEarned", "lastestPoint" (in all).
class SBGPointEarningPopupController : public UIScreen {
    COMPONENT(SBGPointEarningPopupController, UIScreen)
public:
    static constexpr const char* prefabName = "frontEnd_sbg_pointearning_popup";

    void Setup() override {}
    Routine PushRoutine(Ptr<ScreenInfo> info) override;
    void Back() override { Continue(); }
    void Continue();
    void OnClickSkip();

    Ref<Text> pointNumber;
    Ref<SBGLevelBar> progressBar;
    Ref<UITweenController> tweenNumber;
    Ref<SceneObject> skipButton;
    Ptr<AudioClip> raisingItemSFX;

private:
    void Show(int points);
    Routine Count();

    int pointEarned = -1, lastestPoint = -1;
    bool isSkiped = false;
    RoutineHandle m_counting;
};
