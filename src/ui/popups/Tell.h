#pragma once
#include "engine/core/Callback.h"

// Tells the player something in a popup with one button: Tell("!!ERROR", "!!MAIL_IS_GONE"). Both are keys of texts.
void Tell(std::string_view title, std::string_view body, Callback<> then = nullptr);
