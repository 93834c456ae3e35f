#pragma once
#include "core/Singleton.h"
#include "net/TFServerOp.h"

// The player's mail.
class MailManager : public Singleton<MailManager> {
    COMPONENT(MailManager, Singleton<MailManager>)
public:
    // Of those of the mailboxes that have news; none when none has.
    UnsentRequest FetchMailboxR37(const List<std::string>& mailboxes, MessageCallback done);
    int GetUnreadMailCount();
    int GetUnreadRewardCount();
    int CountClaimable(std::string_view mailbox, std::string_view tourneyID); // but not those of leaderboards
};
