#pragma once
#include "engine/core/Callback.h"

#include <stdexcept>
#include <string>

// The settings that the game ships cannot be used.
struct SettingsError : std::runtime_error {
    using runtime_error::runtime_error;
};

struct DiskFull : std::runtime_error {
    using runtime_error::runtime_error;
};

struct SessionEnded : std::runtime_error {
    using runtime_error::runtime_error;
};

// Throws SessionEnded for status 401, and SettingsError for 403, by which the server refuses the key of this game.
void ThrowIfRefused(int status);

// What the player is told when the game cannot start, or has to start again. Each popup has a button that leads on.
class StartUpPopups {
public:
    static void AskForConnection(Callback<> retry);                        // the device has no network
    static void AnnounceReload(const char* titleKey, const char* bodyKey); // the button reloads the game
    // The same after a failure. When several steps fail together, only the first one shows a popup.
    static void OfferReload(const std::string& title, const std::string& body);
    static void OfferReload(const std::exception& cause);
    static void OfferReconnect(const char* bodyKey);
    static void ShowServerStatus(int status); // an answer without content
};
