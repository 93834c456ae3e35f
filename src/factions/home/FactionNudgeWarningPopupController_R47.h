#pragma once
#include "ui/stack/UIScreen.h"

class CountdownController_R44;
class Text;

// Why a nudge can't be sent. Parameters: "FactionNudgeWarningScreen" (uint32_t, Unix seconds), until when somebody rests; or
// "BODY_CONTENT", a text or its key. Without either, subject or message are missing.
class FactionNudgeWarningPopupController_R47 : public UIScreen {
    COMPONENT(FactionNudgeWarningPopupController_R47, UIScreen)
public:
    static constexpr const char *templateName = "frontEnd_faction_nudge_warning_r47", *SCREEN_KEY = "FactionNudgeWarningScreen",
                                *BODY_KEY = "BODY_CONTENT";

    void Setup() override {}
    Routine PushRoutine(Ptr<ScreenInfo> info) override;

private:
    Ref<CountdownController_R44> countdownController;
    Ref<SceneObject> expiredGroup;
    Ref<Text> screenTitleTxt, warningBodyTxt;
};
