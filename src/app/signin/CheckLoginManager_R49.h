#pragma once
#include "app/signin/SignInScreen.h"

// The accounts by which a returning player can find the game again.
class CheckLoginManager_R49 : public SignInScreen {
    COMPONENT(CheckLoginManager_R49, SignInScreen)
public:
    static constexpr const char* kShortName = "spindleStartUp_checkLogin_r49";

    Routine PushRoutine(Ptr<ScreenInfo> info) override;
    void OnFacebookLoginButtonClicked();
    void OnNorvaneLoginButtonClicked();
    void OnclickAppleLogin() {} // the templates keep its button switched off
    void OnClickClose();

    Ref<SceneObject> ObjLoginApple, ObjLoginNorvaneID;
    Ref<Text> txtContent, tosText;

protected:
    Names GetNames() const override { return {"Pop_Login", "PopupLogin", "returning_player_login"}; }
    std::string GetShownText() const override;
};
