#pragma once
#include "ui/stack/UIScreen.h"

// The city map of an invasion on the screen stack.
class InvasionMapCylinderStackController_r28 : public UIScreen {
    COMPONENT(InvasionMapCylinderStackController_r28, UIScreen)
public:
    void Setup() override;
};
