#pragma once
#include "ui/stack/StackBaseController.h"

// Puts the settings on the screen stack.
class MoreMenuScreen : public StackBaseController {
    COMPONENT(MoreMenuScreen, StackBaseController)
public:
    void Setup() override {}
    Routine PushRoutine(Ptr<ScreenInfo> info) override;
    void OnFocus() override;

    void OnEnabled() override;

private:
    void OnOtherScreen(Ref<UIScreen> screen);
};
