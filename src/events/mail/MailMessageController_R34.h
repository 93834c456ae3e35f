#pragma once
#include "engine/scene/Component.h"

// The tab of the player's profile that shows the messages in the mail.
class MailMessageController_R34 : public Component {
    COMPONENT(MailMessageController_R34, Component)
public:
    void Setup();
    void Disable() { GetObject().SetActive(false); }
    void OnFocusR34();
    void OnLostFocusR34();
};
