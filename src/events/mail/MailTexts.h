#pragma once
#include <string>

class MailData;

// The words of a mail as players read them. What comes as a text key is translated; what other players wrote has no tags.
namespace MailTexts {
struct Words {
    std::string title, body;
};
Words OfTile(const MailData& mail); // shortened
Words OfLetter(const MailData& mail);
std::string SenderOf(const MailData& mail);
bool IsBan(const MailData& mail);            // the player has been banned from something
const char* PictureOf(const MailData& mail); // a path; by what the mail comes from

// Notices about ranks and leagues only say which: writes the words for them. What brings nothing counts as claimed.
void Prepare(MailData& mail);
} // namespace MailTexts
