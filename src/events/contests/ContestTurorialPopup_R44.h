#pragma once
#include "engine/core/List.h"
#include "ui/stack/UIScreen.h"

class UITweenController;

// Explains contests, page by page. The lesson opens it and turns the pages. Parameter: "tab", the page, from 0.
class ContestTurorialPopup_R44 : public UIScreen {
    COMPONENT(ContestTurorialPopup_R44, UIScreen)
public:
    static constexpr const char* kShortName = "frontEnd_tutorial_contest_r44";

    void ShowStep(int index);

    void Setup() override {}
    Routine PushRoutine(Ptr<ScreenInfo> info) override;
    void Back() override {} // the lesson closes it

    List<Ref<SceneObject>> listStep;
    Ref<UITweenController> showStep2Tween, hideStep2Tween, showStep3Tween;
};
