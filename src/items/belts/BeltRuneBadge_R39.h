#pragma once
#include "engine/core/Enum.h"
#include "engine/core/List.h"
#include "engine/core/NotBuilt.h"

#include <string>

// What is new among belts and runes.
struct BeltRuneBadge_R39 {
    ENUM_IN_CLASS(Location, TitleButton = 0)

    static void UpdateBadgeDict() { NOT_BUILT(); }
    static bool ShouldShow(Location, const List<std::string>& parameters)
    {
        NOT_BUILT();
        return false;
    }
};
