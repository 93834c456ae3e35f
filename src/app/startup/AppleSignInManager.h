#pragma once
#include "app/startup/LinkedAccount.h"

class AppleSignInManager : public LinkedAccountOf<AppleSignInManager> {
    COMPONENT(AppleSignInManager, LinkedAccount)
public:
    AppleSignInManager();
    void Link() override;
    void Logout() override;
    bool IsLoggedIn() const override;
    std::string AppleUserId() const { return GetIdentity(); }
    std::string AppleTokenId() const { return GetToken(); }

protected:
    std::string GetIdentity() const override { return m_userId.empty() ? "" : "app_" + m_userId; }
    std::string GetToken() const override { return m_token; }
    void OnLinked() override;
    void OnConnectRefused() override { ShowSignInFailure(); }
    void OnRemapRefused() override {}

private:
    std::string m_userId, m_token; // of the last login; they stay after a logout
    bool m_isLoggedIn = false;
};
