#pragma once
#include "app/signin/LinkedAccount.h"
#include "core/Singleton.h"

struct AuthResult;

// The maker's own accounts. The game only gets tokens; the server names the identity that they stand for.
class NorvaneIDManager : public ZQXSingleton<NorvaneIDManager>, public LinkedAccount {
    COMPONENT(NorvaneIDManager, ZQXSingleton<NorvaneIDManager>)
public:
    // Where the credential store keeps the access token and the identity token.
    static constexpr const char* NORVANE_SIGN_IN_USER_ID = "norvane_sign_in_user_id";
    static constexpr const char* NORVANE_SIGN_OUT_USER_ID = "norvane_sign_out_user_id";

    NorvaneIDManager();
    static bool IsEnable();

    void Link() override { Login(); }
    void Login();
    void Logout() override;
    void CheckAuthenticationService(bool checkForLogin);
    void AuthNorvaneID();
    void OnConfirmOverrideLinkedAccount() override;
    // Both take the link away and then start the game anew; the first may be called on any thread.
    virtual void Unlink();
    virtual void DoLogout();

    // Of the last login in this session.
    const std::string& NorvaneUserId() const { return m_accessToken; }
    const std::string& NorvaneTokenId() const { return m_identityToken; }

protected:
    std::string GetIdentity() const override { return m_connectId; }
    std::string GetToken() const override { return m_accessToken; }
    bool ReadCheck(const Value& record) override;
    void ForgetSignIn() override;
    void Connect() override { AuthNorvaneID(); }
    void OnRestoreAnswered(bool isRestored) override;

private:
    void OnLoginResult(const AuthResult& result);
    void StoreIdentity();
    void AuthNorvaneIDCallback(const Value& data);
    void RemapAuthNorvaneIDCallback(const Value& data);
    void SignOutLocally();
    void DisconnectStoredIdentity();
    void Disconnect(const std::string& identity);
    void DisconnectAuthNorvaneIDCallback();

    std::string m_accessToken, m_identityToken;
    std::string m_connectId; // from the last check
};
