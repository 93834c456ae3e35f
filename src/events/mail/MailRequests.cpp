#include "events/mail/MailRequests.h"

#include "net/ICMPMessageType.h"
#include "net/RequestBuilder.h"

namespace Multiplayer {

UnsentRequest GetMailsUnreadCount(const std::string& listMailbox, MessageCallback callback)
{
    return Post("ic_mail/get_mail_unreads/", {{"list_mailbox", listMailbox}}, std::move(callback));
}

UnsentRequest GetMail(const std::string& mailId, MessageCallback callback)
{
    return Post("ic_mail/get_mail/", {{"mail_id", mailId}}, std::move(callback));
}

UnsentRequest GetMail(const std::string& mailbox, const std::string& prevMailId, int64_t date, int count, MessageCallback callback)
{
    return Post("ic_mail/get_mail_range/", {{"mailbox", mailbox}, {"prev_mail_id", prevMailId}, {"date", date}, {"count", count}},
        std::move(callback));
}

UnsentRequest GetMailR37(const std::string& mailbox, int64_t date, int count, MessageCallback callback)
{
    return Post("ic_mail/r37/get_mail_range/", {{"list_mailbox", mailbox}, {"date", date}, {"count", count}}, std::move(callback),
        {.answer = ICMPMessageType::GET_MAIL});
}

UnsentRequest GetMailbox(const std::string& mailbox, MessageCallback callback)
{
    return Post("ic_mail/get_mailbox/", {{"mailbox", mailbox}}, std::move(callback));
}

UnsentRequest ReadMail(const std::string& mailId, MessageCallback callback)
{
    return Post("ic_mail/read_mail/", {{"mail_id", mailId}}, std::move(callback));
}

UnsentRequest FlagMail(const std::string& mailId, bool enable, MessageCallback callback)
{
    return Post("ic_mail/flag_mail/", {{"mail_id", mailId}, {"value", int(enable)}}, std::move(callback));
}

UnsentRequest DeleteMail(const std::string& mailId, MessageCallback callback)
{
    return Post("ic_mail/delete_mail/", {{"mail_id", mailId}}, std::move(callback), {.answer = ICMPMessageType::DELETE_MAIL_URL});
}

UnsentRequest DeleteMail(const List<std::string>& mailIds, MessageCallback callback)
{
    return Post("ic_mail/delete_mail_list/", {{"json_mail_ids", JsonText(mailIds)}}, std::move(callback),
        {.answer = ICMPMessageType::DELETE_MAIL_URL});
}

UnsentRequest ClaimMailRewards(const List<std::string>& mailIds, MessageCallback callback, int allowDelete)
{
    return Post("ic_mail/claim_mail_rewards/", {{"mail_ids", JsonText(mailIds)}, {"allow_delete", allowDelete}}, std::move(callback),
        {.isPurchase = true, .answer = ICMPMessageType::CLAIM_MAIL_REWARDS});
}

UnsentRequest SellMailBeltRuneRewards(const List<std::string>& mailIds, MessageCallback callback)
{
    return Post("ic_mail/sell_belt_rune_mails/", {{"mail_ids", JsonText(mailIds)}}, std::move(callback),
        {.isPurchase = true, .answer = ICMPMessageType::SELL_MAIL_BELT_RUNE_REWARDS});
}

UnsentRequest SendUserMail(
    const std::string& dst, const std::string& subject, const std::string& body, const std::string& extra, MessageCallback callback)
{
    return Post("ic_mail/send_user_mail/", {{"dst_id", dst}, {"subject", subject}, {"body", body}, {"extra", extra}}, std::move(callback));
}

UnsentRequest SendUserMailByName(
    const std::string& dstName, const std::string& subject, const std::string& body, const std::string& extra, MessageCallback callback)
{
    return Post("ic_mail/send_user_mail_by_name/", {{"dst_name", dstName}, {"subject", subject}, {"body", body}, {"extra", extra}},
        std::move(callback));
}

}
