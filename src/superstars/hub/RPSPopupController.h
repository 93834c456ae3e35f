#pragma once
#include "ui/stack/UIScreen.h"

class Image;

// Shows which class beats which.
class RPSPopupController : public UIScreen {
    COMPONENT(RPSPopupController, UIScreen)
public:
    void Setup() override {}
    void Back() override { OnClickBack(); }
    void OnClickBack();
};
