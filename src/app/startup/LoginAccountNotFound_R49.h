#pragma once
#include "ui/UIScreen.h"

// The account that the player has signed in to knows no game.
class LoginAccountNotFound_R49 : public UIScreen {
    COMPONENT(LoginAccountNotFound_R49, UIScreen)
public:
    void Setup() override {}
    Routine PushRoutine(Ptr<ScreenInfo> info) override;
    void OnClickNewPlayer();
    void OnClickTryAgain();
    void OnClickClose() { Close(); }

private:
    bool m_isNewPlayer = false;
};
