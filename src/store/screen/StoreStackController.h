#pragma once
#include "ui/stack/UIScreen.h"

// Stands for the store on the stack of screens.
class StoreStackController : public UIScreen {
    COMPONENT(StoreStackController, UIScreen)
public:
    void Setup() override;
};
