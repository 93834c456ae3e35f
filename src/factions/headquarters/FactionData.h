#pragma once
#include "engine/core/Ptr.h"

#include <cstdint>

class FactionPROfficeData;

// The headquarters of the player's faction.
class FactionData {
public:
    FactionData();

    int64_t last_update = 0;                              // the server tells only what is newer
    const Ptr<FactionPROfficeData> PlayerFactionPROffice; // its missions
};
