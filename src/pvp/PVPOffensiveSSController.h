#pragma once
#include "engine/core/Enum.h"
#include "ui/UIScreen.h"

// The line-up for a tournament.
class PVPOffensiveSSController : public UIScreen {
    COMPONENT(PVPOffensiveSSController, UIScreen)
public:
    void Setup() override {}

    ENUM_IN_CLASS(SlotMode, PrepScreen = 0, DefensiveSS, OffensiveSS)
    bool IsRevenge = false;
    SlotMode currentMode = SlotMode::PrepScreen;
};
