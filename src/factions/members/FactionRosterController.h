#pragma once
#include "engine/core/DateTime.h"

// The members of a faction, and when each was last seen.
class FactionRosterController {
public:
    static std::string GetTimeAgo(const DateTime& time); // "3 hours ago"
};
