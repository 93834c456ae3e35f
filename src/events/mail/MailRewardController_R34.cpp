#include "events/mail/MailRewardController_R34.h"

#include "engine/core/NotBuilt.h"

DESCRIBE(MailRewardController_R34) {}

void MailRewardController_R34::Setup() { NOT_BUILT(); }
void MailRewardController_R34::OnFocusR34() { NOT_BUILT(); }
void MailRewardController_R34::OnLostFocusR34() { NOT_BUILT(); }
