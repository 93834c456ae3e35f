#pragma once
#include "app/startup/LinkedAccount.h"
#include "engine/system/Services.h"

ENUM(UserCredentialState, Revoked = 0, Authorized, NotFound)

// The link to the player's account at Apple.
class AppleSignInManager : public LinkedAccountOf<AppleSignInManager> {
    COMPONENT(AppleSignInManager, LinkedAccount)
public:
    static constexpr const char* AUTH_METHOD = "app"; // how the server calls a login by this account

    AppleSignInManager();
    void Init();
    bool IsInitialized() const { return m_isInitialized; }

    void Link() override;
    void Login(Callback<bool, const std::string&> done); // with Apple alone: success, or its error
    void Logout() override;
    void Unlink(Callback<> done); // not called back when there is nothing to unlink
    bool IsLoggedIn() const override;
    void SetIsLoggedInSDK(bool isLoggedIn) { m_isLoggedInSDK = isLoggedIn; }

    // Signs out if the server does not know the identity. Asks once.
    void CheckLinkedAccount();
    void CheckAuthenticationService(bool checkForLogin);

    // Of the last login; they stay after a logout.
    std::string AppleUserId() const { return m_userId.empty() ? "" : "app_" + m_userId; }
    const std::string& AppleTokenId() const { return m_token; }
    UserCredentialState CredentialState() const { return m_credentialState; }

    // What Apple's plug-in reports.
    void OnLoginCompleted(const AccountLogin::Answer& result);
    void OnGetCredentialCompleted(UserCredentialState state) { m_credentialState = state; }
    void OnGetError(const std::string& error);

protected:
    std::string GetIdentity() const override { return AppleUserId(); }
    std::string GetToken() const override { return m_token; }
    bool ReadCheck(const Value& record) override;
    void OnConnectAnswered(bool isLinked) override;

private:
    void OnLinkChecked(const Value& reply, int status);

    std::string m_userId, m_token;
    UserCredentialState m_credentialState = UserCredentialState::Revoked;
    Callback<bool, const std::string&> m_loginCallback;
    bool m_isInitialized = false, m_isLoggedInSDK = false, m_hasCheckedLink = false;
};
