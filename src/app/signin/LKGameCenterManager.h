#pragma once
#include "app/signin/LinkedAccount.h"
#include "app/signin/ZQXGameCenterManager.h"

// The link to the game services of the system, and their achievements. They sign in without a button, and the device may have
// changed hands meanwhile.
class LKGameCenterManager : public ZQXGameCenterManager, public LinkedAccount {
    COMPONENT(LKGameCenterManager, ZQXGameCenterManager)
public:
    LKGameCenterManager();
    static Ref<LKGameCenterManager> Instance();
    static std::string GetAccessToken() { return {}; } // the server takes the identity on trust
    bool IsGameCenterAvailable() const override { return true; }

    void Setup(); // signs in, unless that has failed the last time
    bool SignOut() override;
    void ShowAchievementsUI();
    void ShowNotLoggedInPrompt();

    void Link() override { LoginCallback(true); }
    void LoginCallback(bool success);
    void Logout() override {}
    void CallAuthGameCenter() { AuthGameCenter(); }
    void AuthGameCenter();
    void ShowPromptDialog() override;
    void OnConfirmRemapOrRestoreUserData(bool isRemap) override;
    void OnConfirmOverrideLinkedAccount() override;
    void UnlinkGameCenter(Callback<> done);

    void OnCreated() override;

protected:
    void UserAuthenticatedCallback(bool success) override;
    void OnSignInGameCenterCallback(bool success) override { LoginCallback(success); }

    std::string GetIdentity() const override { return GameCenterID(); }
    std::string GetToken() const override { return GetAccessToken(); }
    bool ReadCheck(const Value& record) override;
    void OnNewIdentity() override;
    void Connect() override { CallAuthGameCenter(); }
    void OnRestoreAnswered(bool isRestored) override;

private:
    Routine SignInNextFrame();
    void OnSignInShowAchievements(bool success);
    Routine QueueChoice(bool isNew);
    void AuthGameCenterCallback(const Value& reply, int status);
    void RemapAuthGameCenterCallback(const Value& data);
    void ReloadIfChangedHands();

    bool m_isNew = false; // whoever is signed in has no game
};
