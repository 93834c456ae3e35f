#include "events/MailManager.h"
#include "engine/core/NotBuilt.h"

DESCRIBE(MailManager)
{
    SCENE("SpindleStartUpScene", Lasting::ThroughLoads);
}

int MailManager::GetUnreadMailCount()
{
    NOT_BUILT();
    return 0;
}
int MailManager::GetUnreadRewardCount()
{
    NOT_BUILT();
    return 0;
}
