#pragma once
#include "ui/stack/UIScreen.h"

// Shows who has arrived for the fight against the faction's boss, until all are there.
class SetupBossModeScreenController_R53 : public UIScreen {
    COMPONENT(SetupBossModeScreenController_R53, UIScreen)
public:
    void Setup() override;
    void UpdateSetupFBPlayerStatus(const std::string& data); // as the battle server sends it
    void PrepareToClose();
};
