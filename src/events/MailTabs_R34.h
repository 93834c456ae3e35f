#pragma once
#include "engine/scene/Component.h"

// The two tabs of the player's profile that show the mail.

class MailMessageController_R34 : public Component {
    COMPONENT(MailMessageController_R34, Component)
public:
    void Setup();
    void Disable() { GetObject().SetActive(false); }
    void OnFocusR34();
    void OnLostFocusR34();
};

class MailRewardController_R34 : public Component {
    COMPONENT(MailRewardController_R34, Component)
public:
    void Setup();
    void Disable() { GetObject().SetActive(false); }
    void OnFocusR34();
    void OnLostFocusR34();
};
