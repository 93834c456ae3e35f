#pragma once
#include "app/startup/LinkedAccount.h"

class LKFacebookManager : public LinkedAccountOf<LKFacebookManager> {
    COMPONENT(LKFacebookManager, LinkedAccount)
public:
    LKFacebookManager();
    void Link() override;
    void Logout() override;
    void OnConfirmRemapOrRestoreUserData(bool keepsDevice) override;
    static std::string FbEmail();

protected:
    std::string GetIdentity() const override;
    std::string GetToken() const override;
    void OnRestoreFailed() override { ForgetIdentity(); }
};
