#pragma once
#include "ui/stack/UIScreen.h"

// The ranking of a chapter in a server book, and what its ranks earn.
class LeaderboardControllerR46 : public UIScreen {
    COMPONENT(LeaderboardControllerR46, UIScreen)
public:
    void Setup() override;
};
