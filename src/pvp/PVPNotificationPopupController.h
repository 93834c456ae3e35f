#pragma once
#include "core/ControllerLoader.h"

class UITweenController;
class ZQXText;

// News of a showdown, in front of whatever the player does. Its loader makes it when there are some.
class PVPNotificationPopupController : public Component {
    COMPONENT(PVPNotificationPopupController, Component)
public:
    void Show(const std::string& title, const std::string& words); // text keys
    void OnClickClose();

private:
    Ref<ZQXText> titleText, wordsText;
    Ref<UITweenController> showTween;
};

CONTROLLER_LOADER(PVPNotificationPopupLoader, PVPNotificationPopupController, "Prefabs/frontEnd_pvp_notification")
