#pragma once
#include "localserver/Call.h"

// Puts a mail into one of the player's boxes, "Inbox" or one of those for rewards, and tells the game at once. The mail has a
// "subject", a "body", perhaps a sender ("src_id", "src_name") and "custom_data" with "notify_id" and "rewards".
void SendMail(Call& call, const std::string& box, const Value& mail);
