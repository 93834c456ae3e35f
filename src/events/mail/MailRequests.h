#pragma once
#include "engine/core/List.h"
#include "net/TFServerOp.h"

namespace Multiplayer {
UnsentRequest GetMailsUnreadCount(const std::string& listMailbox, MessageCallback callback = nullptr);
UnsentRequest GetMail(const std::string& mailId, MessageCallback callback = nullptr);
UnsentRequest GetMail(
    const std::string& mailbox, const std::string& prevMailId, int64_t date, int count, MessageCallback callback = nullptr);
UnsentRequest GetMailR37(const std::string& mailbox, int64_t date, int count, MessageCallback callback = nullptr);
UnsentRequest GetMailbox(const std::string& mailbox, MessageCallback callback = nullptr);
UnsentRequest ReadMail(const std::string& mailId, MessageCallback callback = nullptr);
UnsentRequest FlagMail(const std::string& mailId, bool enable, MessageCallback callback = nullptr);
UnsentRequest DeleteMail(const std::string& mailId, MessageCallback callback = nullptr);
UnsentRequest DeleteMail(const List<std::string>& mailIds, MessageCallback callback = nullptr);
UnsentRequest ClaimMailRewards(const List<std::string>& mailIds, MessageCallback callback = nullptr, int allowDelete = 0);
UnsentRequest SellMailBeltRuneRewards(const List<std::string>& mailIds, MessageCallback callback = nullptr);
UnsentRequest SendUserMail(const std::string& dst, const std::string& subject, const std::string& body, const std::string& extra,
    MessageCallback callback = nullptr);
UnsentRequest SendUserMailByName(const std::string& dstName, const std::string& subject, const std::string& body, const std::string& extra,
    MessageCallback callback = nullptr);
}
