#pragma once
#include "ui/stack/UIScreen.h"

class UITabManager;

// The two logs of the faction: what happens in it, and who comes and goes.
class LogAndRecruitTrackingScreenController_R47 : public UIScreen {
    COMPONENT(LogAndRecruitTrackingScreenController_R47, UIScreen)
public:
    static constexpr const char* templateName = "frontEnd_faction_log_recruit_r47";

    void Setup() override {}
    Routine PushRoutine(Ptr<ScreenInfo> info) override;
    Routine PopRoutine() override;
    void OnTapLogTab();
    void OnTapRecruitmentTab();

private:
    void ShowLogCount(int count);
    void ShowRecruitmentCount(int count);

    Ref<SceneObject> logRoot, recruitRoot;
    Ref<UITabManager> tabManager;
};
