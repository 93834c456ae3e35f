#pragma once
#include "ui/stack/StackBaseController.h"

// Puts the settings on the screen stack.
class MoreMenuScreen : public StackBaseController {
    COMPONENT(MoreMenuScreen, StackBaseController)
public:
    Ref<Canvas> GetRootCanvas() override; // that of their panel
    void Setup() override {}
    Routine PushRoutine(Ptr<ScreenInfo> info) override;
    Routine PopRoutine() override;
};
