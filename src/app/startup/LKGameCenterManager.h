#pragma once
#include "app/startup/LinkedAccount.h"
#include "engine/core/Event.h"

// The game services of the system. They sign in by themselves, and the device may have changed hands meanwhile.
class LKGameCenterManager : public LinkedAccountOf<LKGameCenterManager> {
    COMPONENT(LKGameCenterManager, LinkedAccount)
public:
    LKGameCenterManager();
    void AuthenticateTheFirstTime(); // with each start of the game
    void Setup();                    // signs in, unless the player has declined before
    void SignIn(bool forAchievements);
    void ShowAchievementsUI();
    std::string GameCenterID() const; // "gpgs_" and the player's id; empty when nobody is signed in

    void Link() override { AskServer(); }
    void Logout() override {}
    void OnConfirmRemapOrRestoreUserData(bool keepsDevice) override;

    void OnCreated() override;

protected:
    std::string GetIdentity() const override { return GameCenterID(); }
    void OnChecked(const Value& record) override;
    void OnNewIdentity() override;
    void ShowPromptDialog() override;

private:
    void OnAnswer(bool success);
    Routine TimeOut();
    void ShowNotLoggedInPrompt();
    void QueueChoice(const Value& record, bool isNew);

    bool m_isSigningIn = false, m_wantsAchievements = false;
};
