#pragma once
#include "core/ZQXLocalization.h"
#include "engine/core/Callback.h"

// Tells the player something in a popup with one button: Tell("!!ERROR", "!!MAIL_IS_GONE"). Both are keys of texts.
void Tell(std::string_view title, std::string_view body, Callback<> then = nullptr);

// In passing: a line that leaves by itself. Toast("!!ITEM_SOLD"), or with values Toast("!!R42_UNLOCK_AT_LEAGUE", 3).
void Toast(std::string_view key);
void ToastText(const std::string& text); // that is ready to be read
template <class... A>
void Toast(std::string_view key, const A&... values)
{
    ToastText(ZQXLocalization::Fill(key, values...));
}
