#pragma once
#include "ui/UIScreen.h"

class Text;

// The accounts by which a returning player can find the game again.
class CheckLoginManager_R49 : public UIScreen {
    COMPONENT(CheckLoginManager_R49, UIScreen)
public:
    void Setup() override {}
    Routine PushRoutine(Ptr<ScreenInfo> info) override;
    void OnFacebookLoginButtonClicked();
    void OnNorvaneLoginButtonClicked();
    void OnClickClose();

    Ref<SceneObject> ObjLoginNorvaneID;
    Ref<Text> tosText;
};

// The same question when the server has refused the login of an account that is not linked to this device.
class CheckLoginManager_R43 : public UIScreen {
    COMPONENT(CheckLoginManager_R43, UIScreen)
public:
    void Setup() override {}
    Routine PushRoutine(Ptr<ScreenInfo> info) override;
    void OnFacebookLoginButtonClicked();
    void OnclickNorvaneIDLogin();
    void OnClickClose() { Close(); }

    Ref<SceneObject> ObjLoginNorvaneID;

private:
    std::string m_userId;
};
