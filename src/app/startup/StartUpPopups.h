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

// For the statuses by which the server says that it does not know this game's key, or this session.
void ThrowIfRefused(int status);

// What the player is told when the start cannot go on. Each popup has a button that helps.
class StartUpPopups {
public:
    static void AskForConnection(Callback<> retry); // the device has no network
    // The button starts the game anew. Of several steps that fail for one reason, only the first is told.
    static void OfferReload(const std::string& title, const std::string& body);
    static void OfferReload(const std::exception& cause);
    static void OfferReconnect(const char* bodyKey);
    static void ShowServerStatus(int status); // an answer without content
};
