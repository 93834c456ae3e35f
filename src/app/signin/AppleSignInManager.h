#pragma once
#include "app/signin/LinkedAccount.h"
#include "core/Singleton.h"

struct AccountAnswer;

ENUM(UserCredentialState, Revoked = 0, Authorized, NotFound)

// The link to the player's account at Apple.
class AppleSignInManager : public ZQXSingleton<AppleSignInManager>, public LinkedAccount {
    COMPONENT(AppleSignInManager, ZQXSingleton<AppleSignInManager>)
public:
    using LoginCallback = Callback<bool, const std::string&>; // success, or Apple's error
    static constexpr const char* AUTH_METHOD = "app";         // how the server calls a login by this account

    AppleSignInManager();
    void Init();
    bool IsInitialized() const { return m_isInitialized; }

    // ---- With Apple

    void Link() override;
    void Login(LoginCallback done); // without the game server
    void Logout() override;
    virtual void DoLogout();
    bool IsLoggedIn() const override;
    void SetIsLoggedInSDK(bool isLoggedIn) { m_isLoggedInSDK = isLoggedIn; }

    // Of the last login; they stay after a logout.
    std::string AppleUserId() const { return m_userId.empty() ? "" : "app_" + m_userId; }
    const std::string& AppleTokenId() const { return m_token; }
    UserCredentialState CredentialState() const { return m_credentialState; }

    // What Apple's plug-in reports.
    void OnLoginCompleted(const AccountAnswer& result);
    void OnGetCredentialCompleted(UserCredentialState state) { m_credentialState = state; }
    void OnGetError(const std::string& error);

    // ---- With the game server

    void OnLoginCallback(bool success, const std::string& error);
    void CheckLinkedAccount(); // signs out if the server does not know the identity; asks once
    void CheckAuthenticationService(bool checkForLogin);
    void CheckAuthCallback(const Value& reply, int status);
    void AuthApple();
    void OnConfirmRemapAccount();
    void OnConfirmRestoreAccount() { OnConfirmLoadLinkedAccount(); }
    void OnConfirmOverrideLinkedAccount() override { OnConfirmRemapAccount(); }
    void Unlink(Callback<> done); // not called back when there is nothing to unlink

protected:
    std::string GetIdentity() const override { return AppleUserId(); }
    std::string GetToken() const override { return m_token; }
    void Connect() override { AuthApple(); }

private:
    void OnPluginAnswer(const AccountAnswer& answer);
    void OnLinkChecked(const Value& record);
    void AuthAppleCallback(const Value& data);
    void RemapAuthAppleCallback(const Value& data);
    void Disconnect(const std::string& identity, Callback<> done);

    std::string m_userId, m_token;
    UserCredentialState m_credentialState = UserCredentialState::Revoked;
    LoginCallback m_loginCallback;
    bool m_isInitialized = false, m_isLoggedInSDK = false, m_hasCheckedLink = false;
};
