#pragma once
#include "app/signin/SignInScreen.h"

// The first question on a new device: does the player have an account already?
class CheckNewPlayerManager_R49 : public SignInScreen {
    COMPONENT(CheckNewPlayerManager_R49, SignInScreen)
public:
    static constexpr const char* kShortName = "spindleStartUp_checkNewPlayer_r49";

    Routine PushRoutine(Ptr<ScreenInfo> info) override;
    void Back() override {} // without an answer the start would stand still
    void OnclickNewPlayer();
    void OnclickOptionLogin();
    void OnClickClose() { Close(); }

    Ref<SceneObject> ObjLoginApple;
    Ref<Text> tosText;

protected:
    Names GetNames() const override { return {"Pop_NewPlayer", "PopupCheckNewPlayer", "initial_login"}; }

private:
    bool m_isNewPlayer = false, m_clickedNewPlayer = false;
};
