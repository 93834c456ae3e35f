#pragma once
#include "engine/core/Callback.h"
#include "engine/core/NotBuilt.h"

#include <string_view>

enum class SkinStackType { Locked, New, None }; // not owned; owned and new; owned and seen

// Skins that the player has not looked at.
struct NewSkinsStackManager {
    static void Add(std::string_view skin) { NOT_BUILT(); }
    static bool IsNew(std::string_view skin)
    {
        NOT_BUILT();
        return false;
    }
    static void Remove(std::string_view skin) { NOT_BUILT(); }
    static void SubscribeToChanged(std::string_view skin, const Callback<SkinStackType>& listener) { NOT_BUILT(); }
    static void UnsubscribeFromChanged(std::string_view skin, const Callback<SkinStackType>& listener) { NOT_BUILT(); }
};
