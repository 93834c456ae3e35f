#pragma once
#include "engine/core/Value.h"
#include "net/SQServer.h"
#include "ui/UIScreen.h"

class R41_PlayerData;
class Text;

// This device has a game, and so has the account that was signed in to. The player keeps one of them, and is asked twice.
class UIChooseUserDataPopup : public UIScreen {
    COMPONENT(UIChooseUserDataPopup, UIScreen)
public:
    using LoginType = SQServer::LoginType;
    static void ShowConfirmPopup(const Value& userData, LoginType type);

    void Setup() override {}
    Routine PushRoutine(Ptr<ScreenInfo> info) override;
    void OnSelectDataOnDevice() { Select(true); }
    void OnSelectDataOnServer() { Select(false); }
    void OnConfirmSelectUserData();
    void OnclickClose();
    void OnClickCancel();
    void Back() override { OnclickClose(); }

    void OnAppPause(bool paused) override;
    void OnAppQuit() override;

    Ref<R41_PlayerData> deviceData, serverData;
    Ref<Text> logginDesc, popupTitle;

private:
    void ShowChoice();
    void ShowFinalQuestion(bool isOnlyStep);
    void Select(bool device);
    void Leave(const char* button);
    void CancelLogin();

    Value m_userData;
    LoginType m_type = LoginType::GENERIC;
    bool m_isNew = false;
    bool m_keepsDevice = false;
    bool m_isFinal = false, m_isOnlyStep = false;
};
