#pragma once
#include "app/signin/SignInScreen.h"

// The account that the player has signed in to knows no game.
class LoginAccountNotFound_R49 : public SignInScreen {
    COMPONENT(LoginAccountNotFound_R49, SignInScreen)
public:
    static constexpr const char* kShortName = "spindleStartUp_checkAccount_r49";

    Routine PushRoutine(Ptr<ScreenInfo> info) override;
    void OnClickNewPlayer();
    void OnClickTryAgain();
    void OnClickClose() { Close(); }

    Ref<Text> txtDesc;

protected:
    Names GetNames() const override { return {"Pop_AccNotFound", "PopupLoginAccountNotFound", "unsuccessful_login"}; }
    std::string GetShownText() const override;

private:
    bool m_isNewPlayer = false;
};
