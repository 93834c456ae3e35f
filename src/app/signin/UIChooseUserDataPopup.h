#pragma once
#include "app/signin/SignInScreen.h"
#include "engine/core/Value.h"
#include "net/SQServer.h"

class R41_PlayerData;

// This device has a game, and so has the account that was signed in to. The player keeps one of them, and is asked twice.
class UIChooseUserDataPopup : public SignInScreen {
    COMPONENT(UIChooseUserDataPopup, SignInScreen)
public:
    using LoginType = SQServer::LoginType;
    static constexpr const char* kShortName = "frontEnd_Choose_User_Data_Popup";

    static void ShowConfirmPopup(const Value& userData, LoginType type);

    Routine PushRoutine(Ptr<ScreenInfo> info) override;
    void OnSelectDataOnDevice() { Select(Choice::Device); }
    void OnSelectDataOnServer() { Select(Choice::Account); }
    void OnConfirmSelectUserData();
    void OnclickClose(bool isCancel);
    void Back() override { OnclickClose(false); }

    void OnAppPause(bool paused) override;
    void OnAppQuit() override;

    Ref<R41_PlayerData> deviceData, serverData;
    Ref<Text> logginDesc, popupTitle;

protected:
    Names GetNames() const override;
    std::string GetShownText() const override;

private:
    enum class Choice { Device, Account };
    enum class Step { Choosing, Confirming, OnlyConfirming }; // the last where there is nothing to choose

    void ShowChoice();
    void ShowFinalQuestion(Step step);
    void ShowText(const char* key);
    void Select(Choice choice);
    void CancelLogin();
    void CancelGameCenterLogin();

    Ptr<ScreenInfo> m_parameters;
    LoginType m_type = LoginType::GENERIC;
    bool m_isNew = false; // the signed-in account has no game at all
    Choice m_choice = Choice::Account;
    Step m_step = Step::Choosing;
};
