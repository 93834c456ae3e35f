#pragma once
#include "superstars/hub/RosterSuperstarHubController.h"

// One superstar on a screen without tabs.
class RosterSuperstarFullViewController : public UIScreen {
    COMPONENT(RosterSuperstarFullViewController, UIScreen)
public:
    static inline int& ManagingSlot = RosterSuperstarHubController::ManagingSlot; // one value, whichever screen opens

    void Setup() override {}
};
