#pragma once
#include "localserver/Call.h"

// Puts a mail into one of the player's boxes, "Inbox" or one of those for rewards, and tells the game at once. The mail has a
// "subject", a "body", perhaps a sender ("src_id", "src_name") and "custom_data" with "notify_id" and "rewards".
void SendMail(Call& call, const std::string& box, const Value& mail);

// Where prizes were earned: the key of its name, and the place reached there. A letter's words tell them as "{0}" and "{1}".
struct Occasion {
    std::string name;
    int64_t place = 0;
};

// Prizes for which the player had no time, or which need none of his: "GymBagToken:2" each. Without any there is no mail. Its texts are
// "!!SUBJECT" and "!!SUBJECT_WORDS", or "!!SUBJECT_OF" with an occasion; the kind is one that the game knows.
void MailPrizes(Call& call, const std::string& subject, const std::string& kind, const ValueList& rewards, const Occasion& of = {});

// Prizes that were earned and not fetched in time. The letter tells what for: "!!LEFT_MISSIONS", or "!!LEFT_BOXES_OF" with an occasion.
void MailLeftBehind(Call& call, const std::string& what, const ValueList& rewards, const Occasion& of = {});

// The player was away when his match ended, and has seen neither how nor what it has brought.
void TellUnseenResult(Call& call, bool isVictory);
