#pragma once
#include "engine/core/List.h"
#include "ui/stack/UIScreen.h"

class UITweenController;

// Explains contests page by page, while a lesson turns the pages.
class ContestTurorialPopup_R44 : public UIScreen {
    COMPONENT(ContestTurorialPopup_R44, UIScreen)
public:
    static constexpr const char* templateName = "frontEnd_tutorial_contest_r44";

    void Setup() override {}
    Routine PushRoutine(Ptr<ScreenInfo> info) override; // "tab": the first page
    void ShowStep(int index);                           // none for a page that there isn't

private:
    List<Ref<SceneObject>> listStep;
    Ref<UITweenController> showStep2Tween, showStep3Tween;
};
