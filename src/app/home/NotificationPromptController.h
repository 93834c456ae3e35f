#pragma once
#include "ui/UIScreen.h"

class Image;
class PushMessageData;
class Text;
enum class NotificationCategory : int;

// Asks the player to allow the notifications of a kind, and shows what they would tell.
class NotificationPromptController : public UIScreen {
    COMPONENT(NotificationPromptController, UIScreen)
public:
    void OnClickYes();
    void OnClickClose() { Back(); }

    void Setup() override {}
    Routine PushRoutine(Ptr<ScreenInfo> info) override;

private:
    Ref<SceneObject> tileRoot;
    Ref<Text> title;
    NotificationCategory m_category = NotificationCategory(0);
};

// One topic of the question.
class TriggerPointTileScript : public Component {
    COMPONENT(TriggerPointTileScript, Component)
public:
    static constexpr const char* PREFAB_NAME = "frontEnd_trigger_point_tile";
    void Populate(const PushMessageData& row);

private:
    Ref<Text> txtTriggerName;
    Ref<Image> iconImage;
};
