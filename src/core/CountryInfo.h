#pragma once
#include "engine/core/Callback.h"

#include <string>

// The country of the player's store, asked for once.
class CountryInfo {
public:
    // What is known now: nothing until the store has answered. Only the first call asks, and only its callback is told.
    static std::string GetISOCountryCode(std::string_view sku, Callback<const std::string&> callback = nullptr);
    static const std::string& GetSavedCountryCode();
};
