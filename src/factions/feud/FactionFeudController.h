#pragma once
#include "ui/stack/UIScreen.h"

// The feud: its teams, its brawls and the choice of an opponent.
class FactionFeudController : public UIScreen {
    COMPONENT(FactionFeudController, UIScreen)
public:
    void Setup() override;
};
