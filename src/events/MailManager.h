#pragma once
#include "core/Singleton.h"

// The player's mail.
class MailManager : public Singleton<MailManager> {
    COMPONENT(MailManager, Singleton<MailManager>)
public:
    int GetUnreadMailCount();
    int GetUnreadRewardCount();
};
