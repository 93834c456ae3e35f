#pragma once
#include "ui/stack/UIScreen.h"

// How the factions and their members stand in a feud.
class FactionFeudLeaderboardController : public UIScreen {
    COMPONENT(FactionFeudLeaderboardController, UIScreen)
public:
    void Setup() override;
};
