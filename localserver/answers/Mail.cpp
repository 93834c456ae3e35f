#include "engine/core/Json.h"
#include "engine/core/Text.h"
#include "localserver/Answers.h"
#include "localserver/Prizes.h"

// Mail and notices.
namespace {

// Every box that is asked for needs a list, if only an empty one.
void Mail(Call& call)
{
    std::string boxes = call.Text("list_mailbox");
    Value found = ValueMap{};
    for (const std::string& box : Split(boxes, ',')) found.Set(box, ValueList{});
    std::string inbox = found.Contains("Inbox") ? "Inbox" : found.Map().KeyAt(0);
    for (const Value& mail : call.player["mail"].List()) found[inbox].List().push_back(Json::Write(mail));
    call.Send(Message::GET_MAIL, boxes, found);
}

void ClaimMail(Call& call)
{
    ValueList wanted = call.Json("mail_ids").List(), told;
    for (const Value& mail : call.player["mail"].List()) {
        if (!wanted.Contains(mail["mail_id"]) || mail["claimed"].Bool()) continue;
        mail.Set("claimed", true);
        for (const Value& text : mail["custom_data"]["rewards"].List()) {
            const Portion reward(text.Text());
            call.Give(reward.item, reward.amount);
            told.push_back(reward.item);
            told.push_back(reward.amount);
        }
    }
    call.Send(Message::CLAIM_MAIL_REWARDS, ValueMap{{"rewards", told}, {"mail_ids", ValueList{}}});
}

const Answer kAnswers[] = {
    {"POST ic_mail/r37/get_mail_range/", Mail},
    {"POST ic_mail/claim_mail_rewards/", ClaimMail},
    {"POST ic_mail/delete_mail/", "[305, 0]"},
    {"POST ic_mail/get_mail_unreads/", "[306, 0, []]"},
    {"POST lk_tournament/r6/notify/get/",
        [](Call& call) {
            call.Send(
                Message::GET_NOTIFICATIONS, ValueMap{{"ts", NowSeconds()}, {"user_notifies", ValueList{}}, {"broadcasts", ValueList{}}});
        }},
    {"POST lk_tournament/r6/notify/ack/", "[2070, 0]"},
};

} // namespace

extern const Answers kMailAnswers = kAnswers;
