#pragma once
#include "ui/stack/UIScreen.h"

// The campaign map on the screen stack.
class MapCylinderStackController : public UIScreen {
    COMPONENT(MapCylinderStackController, UIScreen)
public:
    void Setup() override;
};
