#pragma once
#include <string>

class MailData;
class ScreenInfo;
template <class T>
class Ptr;

// What the player does with a letter.
namespace MailReports {
void Loaded(const std::string& picture, const Ptr<ScreenInfo>& from); // from which screen; may be none
void Tapped(const char* button, const std::string& what = {});
void Claimed(const MailData& mail);
} // namespace MailReports
