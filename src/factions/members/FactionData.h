#pragma once
#include <cstdint>

// The headquarters of the player's faction.
class FactionData {
public:
    int64_t last_update = 0; // the server tells only what is newer
};
