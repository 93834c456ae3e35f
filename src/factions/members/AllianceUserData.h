#pragma once
#include "engine/core/NotBuilt.h"
#include "engine/core/Ptr.h"

#include <string>

// A member of a faction.
class AllianceUserData {
public:
    static std::string GetPromotedRole(const Ptr<AllianceUserData>& member, int factionLevel)
    {
        NOT_BUILT();
        return "Recruit";
    }

    std::string ID;
    std::string Role; // a row of FactionPermissionsDataManager
};
