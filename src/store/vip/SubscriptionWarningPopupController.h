#pragma once
#include "engine/core/NotBuilt.h"

class WrestlerItem;

// Warns a player whose subscription is about to end.
struct SubscriptionWarningPopupController {
    static void CheckWarningPopup() { NOT_BUILT(); }

    // Takes superstars that the player may not use any more out of the entourages of others. The server has done the same.
    static void RemoveJQVSFromTrainersOnClient();
    static void RemoveTrainerOfTrainee(const WrestlerItem& trainer, WrestlerItem& trainee);
};
