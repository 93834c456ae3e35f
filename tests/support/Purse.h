#pragma once
#include "engine/core/Value.h"

#include <string>

// What the player is shown as his, beside what the server holds for him: "SoftCurrency 800/830", or nothing when both are the same.
std::string DifferencesInPurse(const Value& serversPlayer);
