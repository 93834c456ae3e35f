#pragma once
#include "engine/core/NotBuilt.h"

#include <string_view>

// Skins that the player has not looked at.
struct NewSkinsStackManager {
    static void Add(std::string_view skin) { NOT_BUILT(); }
    static bool IsNew(std::string_view skin)
    {
        NOT_BUILT();
        return false;
    }
    static void Remove(std::string_view skin) { NOT_BUILT(); }
};
