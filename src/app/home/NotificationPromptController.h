#pragma once
#include "analytics/TrackUIData_R49.h"
#include "ui/stack/UIScreen.h"

class Text;
enum class NotificationCategory : int;

// Asks the player to allow the notifications of a kind, and shows what they would tell.
class NotificationPromptController : public UIScreen {
    COMPONENT(NotificationPromptController, UIScreen)
public:
    void OnClickYes();
    void OnClickClose();

    void Setup() override {}
    Routine PushRoutine(Ptr<ScreenInfo> info) override;

private:
    void Report(const char* interaction, const char* button);

    Ref<SceneObject> tileRoot;
    Ref<Text> title;
    NotificationCategory m_category = NotificationCategory(0);
    TrackUIData_R49 m_report;
};
