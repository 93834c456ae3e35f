#pragma once
#include "ui/UIScreen.h"

// How the factions and their members stand in a feud.
class FactionFeudLeaderboardController : public UIScreen {
    COMPONENT(FactionFeudLeaderboardController, UIScreen)
public:
    void Setup() override;
};
