#include "events/mail/MailMessageController_R34.h"

#include "engine/core/NotBuilt.h"

DESCRIBE(MailMessageController_R34) {}

void MailMessageController_R34::Setup() { NOT_BUILT(); }
void MailMessageController_R34::OnFocusR34() { NOT_BUILT(); }
void MailMessageController_R34::OnLostFocusR34() { NOT_BUILT(); }
