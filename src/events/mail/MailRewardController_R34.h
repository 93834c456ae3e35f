#pragma once
#include "engine/scene/Component.h"

// The tab of the player's profile that shows the mail that brings rewards.
class MailRewardController_R34 : public Component {
    COMPONENT(MailRewardController_R34, Component)
public:
    void Setup();
    void Disable() { GetObject().SetActive(false); }
    void OnFocusR34();
    void OnLostFocusR34();
};
