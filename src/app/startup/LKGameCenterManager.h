#pragma once
#include "app/startup/LinkedAccount.h"
#include "engine/core/Event.h"

// The link to the game services of the system, and their achievements. They sign in without a button, and the device may have
// changed hands meanwhile.
class LKGameCenterManager : public LinkedAccountOf<LKGameCenterManager> {
    COMPONENT(LKGameCenterManager, LinkedAccount)
public:
    LKGameCenterManager();

    static std::string GameCenterID(); // "gpgs_" and the player's id; empty when nobody is signed in
    static bool IsSignedIn();
    static bool IsGameCenterAvailable() { return true; }
    static bool HasChangedHands(); // somebody else is signed in than the game has stored

    void AuthenticateTheFirstTime(); // with each start of the game; nothing follows from it
    void Setup();                    // signs in, unless that has failed the last time
    void Init() { SignIn(false); }
    void SignIn(bool forAchievements);
    bool SignOut(); // only the system can; answers whether somebody is signed in
    void ShowAchievementsUI();

    void Link() override { AskServer(); }
    void Logout() override {}
    void UnlinkGameCenter(Callback<> done);
    void OnConfirmRemapOrRestoreUserData(bool isRemap) override;

    void OnCreated() override;

    Event<bool> OnLoginResponse; // each outcome of a sign-in

protected:
    std::string GetIdentity() const override { return GameCenterID(); }
    std::string GetToken() const override { return {}; }
    bool ReadCheck(const Value& record) override;
    void OnNewIdentity() override;
    void ShowPromptDialog() override;
    void OnRemapAnswered(bool isLinked) override;
    void OnRestoreAnswered(bool isRestored) override;

private:
    void Listen(const Callback<bool>& listener);
    Routine SignInNextFrame();
    Routine CancelAuthen();
    void UserAuthenticatedCallback(bool success);
    void OnSignInGameCenterCallback(bool success);
    void OnSignInShowAchievements(bool success);
    void ShowNotLoggedInPrompt();
    Routine QueueChoice(bool isNew);

    RoutineHandle m_timeOut;
};
