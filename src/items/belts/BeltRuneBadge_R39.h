#pragma once
#include "engine/core/NotBuilt.h"

// What is new among belts and runes.
struct BeltRuneBadge_R39 {
    static void UpdateBadgeDict() { NOT_BUILT(); }
};
