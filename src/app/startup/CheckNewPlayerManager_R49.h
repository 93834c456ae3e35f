#pragma once
#include "ui/UIScreen.h"

class Text;

// The first question on a new device: does the player have an account already?
class CheckNewPlayerManager_R49 : public UIScreen {
    COMPONENT(CheckNewPlayerManager_R49, UIScreen)
public:
    void Setup() override {}
    Routine PushRoutine(Ptr<ScreenInfo> info) override;
    void OnclickNewPlayer();
    void OnclickOptionLogin();
    void OnClickClose() { Close(); }

    Ref<Text> tosText;

private:
    bool m_isNewPlayer = false, m_clickedNewPlayer = false;
};

// The guided way begins with a battle, whose server has to be found first.
void BeginAsNewPlayer(bool isNewPlayer, bool reportsUI);
