#pragma once
#include "ui/stack/UIScreen.h"

class LinkedAccount;

// The server has refused the login: the account does not trust this device until the player signs in to one that is linked to it.
class CheckLoginManager_R43 : public UIScreen {
    COMPONENT(CheckLoginManager_R43, UIScreen)
public:
    static constexpr const char* kShortName = "frontEnd_CheckLogin_r43";

    void Setup() override {}
    Routine PushRoutine(Ptr<ScreenInfo> info) override;
    void Back() override {} // without a sign-in the start would stand still
    void OnFacebookLoginButtonClicked();
    void OnclickNorvaneIDLogin();
    void OnclickAppleLogin() {} // the templates keep its button switched off
    void OnClickClose() { Close(); }

    Ref<SceneObject> ObjLoginApple, ObjLoginNorvaneID;

private:
    void SignIn(LinkedAccount& account);

    std::string m_userId;
};
