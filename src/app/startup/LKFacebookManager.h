#pragma once
#include "app/startup/LinkedAccount.h"

// The link to the player's account at Facebook.
class LKFacebookManager : public LinkedAccountOf<LKFacebookManager> {
    COMPONENT(LKFacebookManager, LinkedAccount)
public:
    LKFacebookManager();

    // Starts Facebook's SDK before it is needed, and signs out of it if the session has logged in by something else.
    void Init();
    void Link() override;
    void Logout() override;
    void Unlink(Callback<> done);
    void OnConfirmRemapOrRestoreUserData(bool isRemap) override;

    // Tells Facebook's app which build of the game to return to; empty for unknown ones.
    static std::string GetURLSchemeSuffix(std::string_view bundleId);

protected:
    std::string GetIdentity() const override;
    std::string GetToken() const override;
    void OnRemapAnswered(bool isLinked) override;
    void OnRestoreAnswered(bool isRestored) override;

private:
    Routine AfterInit();
};
