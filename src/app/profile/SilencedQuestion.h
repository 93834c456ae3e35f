#pragma once
#include "app/profile/LKPlayerData.h"
#include "engine/core/Callback.h"

// A question before something that matters, with a toggle by which the player can silence it for ever.
struct SilencedQuestion {
    std::string_view title, body; // texts, or their keys
    Callback<> no = nullptr;      // also when the popup is closed
    std::string_view yesLabel = {}, noLabel = {};
};

// Runs `yes` once the player agrees, and at once when the question has been silenced.
void Ask(LKPlayerData::DisableWarningType kind, const SilencedQuestion& question, Callback<> yes);
