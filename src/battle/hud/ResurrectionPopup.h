#pragma once
#include "ui/stack/UIScreen.h"

class Image;
class Text;

// Offers to bring back the user's last superstar for cash. "battle_resurrection_popup".
class ResurrectionPopup : public UIScreen {
    COMPONENT(ResurrectionPopup, UIScreen)
public:
    void Setup() override {}
    Routine PushRoutine(Ptr<ScreenInfo> info) override;
    void CloseScreen() override;
    bool ResurrectionPopupOpen() const { return shown; }

    bool shown = false;
};
