#include "events/mail/MailManager.h"
#include "engine/core/NotBuilt.h"

DESCRIBE(MailManager) { SCENE("SpindleStartUpScene", Lasting::ThroughLoads); }

UnsentRequest MailManager::FetchMailboxR37(const List<std::string>&, MessageCallback)
{
    NOT_BUILT();
    return nullptr;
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
int MailManager::CountClaimable(std::string_view, std::string_view)
{
    NOT_BUILT();
    return 0;
}
