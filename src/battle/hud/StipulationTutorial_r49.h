#pragma once
#include "ui/stack/UIScreen.h"

class Image;

// Explains battles with special rules, once when they unlock. "ShouldAutoScroll": the events hub then shows them.
class StipulationTutorial_r49 : public UIScreen {
    COMPONENT(StipulationTutorial_r49, UIScreen)
public:
    static constexpr const char* TEMPLATE_NAME = "frontEnd_stipulation_tutorial_r49";
    static constexpr const char* TUT_BACKGROUND_URL = "UI/R49/Stipulation/stipulation_ftue";
    static constexpr const char* kViewed = "ViewedStipulationTutorial"; // a preference

    void Setup() override {}
    Routine PushRoutine(Ptr<ScreenInfo> info) override;
    void OnClickLetGoButton();

    Ref<SceneObject> btnLetGo;
    Ref<Image> tutImage;
    bool shouldAutoScroll = false;

private:
    void Save();
};
