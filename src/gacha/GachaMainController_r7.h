#pragma once
#include "engine/core/List.h"
#include "engine/core/Ptr.h"
#include "ui/stack/UIScreen.h"

class GachaEventStatus;

// The list of all loot.
class GachaMainController_r7 : public UIScreen {
    COMPONENT(GachaMainController_r7, UIScreen)
public:
    // What the player can pull from, now or soon; the first in the list of loot first.
    static List<Ptr<GachaEventStatus>> GetAvailableLootEvents(bool skipLimitedTime);

    void Setup() override;
};
