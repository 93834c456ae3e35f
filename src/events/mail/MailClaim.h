#pragma once
#include "engine/core/Callback.h"
#include "engine/core/List.h"

class MailData;

// Asks the server for what mails bring: one request after the other, and one end, also when answers are lost. What came stands in
// MailManager then, for the screen that shows it. Mails whose belts and runes find no room wait in a box of their own.
//
//     MailClaim::Start(chosen, {.deletes = true}, Bind(this, &MailRewardController_R34::OnClaimed));
class MailClaim {
public:
    struct Options {
        bool deletes = false;  // those that were claimed
        bool oneByOne = false; // a request for each
    };
    // `done` hears whether anything was granted. Does nothing while another claim is under way, or without a mail to claim.
    static bool Start(const List<Ptr<MailData>>& mails, Options options, Callback<bool> done);
    static void ShowEarned(); // the screen with all that it was
    // False, and the player may buy room, when nothing that these mails bring would find any.
    static bool HasRoomFor(int belts, int runes);
};

// Has the server delete mails, and then forgets them. `done` hears whether they are gone.
void ThrowAway(const List<Ptr<MailData>>& mails, Callback<bool> done);
// The same for those that the player has chosen. What still brings something stays, and he is told so.
void ThrowAwayChosen(List<Ptr<MailData>> mails, Callback<> done);
