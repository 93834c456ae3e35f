#pragma once
#include <string>

// The chat of the player's faction, in which members also ask for help.
class FactionChatChannel {
public:
    static bool IsSubscribed(); // the player has a faction, and its channel is open
    static bool HasPendingHelpRequest(const std::string& superstarId);

    static inline bool requestingHelp = false; // until the player's own request comes back on the channel
};
