#pragma once
#include "net/ICMultiplayer.h"

#include <span>

// What the player is told when the server refuses with this code: keys of texts. The code 0 stands for all that have no row.
struct RefusalText {
    int code;
    const char *title, *body; // none: nothing is said
    void (*then)() = nullptr; // once the player has read it
    void (*atOnce)() = nullptr;
};

// For handlers that care only about what the server grants. Refusals are reported, and those in the table explained:
//
//     static constexpr RefusalText kRefusals[] = {{-3, "!!ERROR", "!!MAIL_IS_GONE"}};
//     hub.On(ICMPMessageType::CLAIM_MAIL_REWARDS, Granted(OnMailClaimed, kRefusals)); // void OnMailClaimed(MessageCursor)
ICMultiplayer::Handler Granted(void (*handler)(MessageCursor), std::span<const RefusalText> refusals = {}); // a table that stays
bool IsRefused(ICMPMessageType type, std::span<const RefusalText> refusals);                                // for those who care about both

void TellRefusal(int code); // that has no text of its own: the player reads its name
