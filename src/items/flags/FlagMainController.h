#pragma once
#include "ui/stack/UIScreen.h"

// The list of flags.
class FlagMainController : public UIScreen {
    COMPONENT(FlagMainController, UIScreen)
public:
    void Setup() override {}
    std::string GetSlotName();
};
