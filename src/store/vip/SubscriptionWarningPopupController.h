#pragma once
#include "engine/core/NotBuilt.h"

// Warns a player whose subscription is about to end.
struct SubscriptionWarningPopupController {
    static void CheckWarningPopup() { NOT_BUILT(); }
};
