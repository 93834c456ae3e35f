#pragma once
#include "ui/stack/UIScreen.h"

// The player's superstars who wait for help, and the log of those who have helped.
class FactionHelpInfoController : public UIScreen {
    COMPONENT(FactionHelpInfoController, UIScreen)
public:
    void Setup() override;
    void OnDestroyed() override;
    void OnClickHelpRequestOpen();
};
