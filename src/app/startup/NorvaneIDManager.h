#pragma once
#include "app/startup/LinkedAccount.h"

struct AuthResult;

// The maker's own accounts. The game only gets tokens; the server names the identity that they stand for.
class NorvaneIDManager : public LinkedAccountOf<NorvaneIDManager> {
    COMPONENT(NorvaneIDManager, LinkedAccount)
public:
    NorvaneIDManager();
    static bool IsEnable();

    void Link() override { Login(); }
    void Login();
    void Logout() override;
    void Unlink(); // and then the game starts anew
    void CheckAuthenticationService(bool checkForLogin);

    // Of the last login in this session.
    const std::string& NorvaneUserId() const { return m_accessToken; }
    const std::string& NorvaneTokenId() const { return m_identityToken; }

protected:
    std::string GetIdentity() const override { return m_connectId; }
    std::string GetToken() const override { return m_accessToken; }
    void AskServer() override;
    bool ReadCheck(const Value& record) override;
    void ForgetSignIn() override;
    void OnConnectAnswered(bool isLinked) override;
    void OnRemapAnswered(bool isLinked) override { KeepIdentity(isLinked); }
    void OnRestoreAnswered(bool isRestored) override { KeepIdentity(isRestored); }

private:
    void OnLoginResult(const AuthResult& result);
    void KeepIdentity(bool keeps);
    void DisconnectAndReload(const std::string& identity);

    std::string m_accessToken, m_identityToken;
    std::string m_connectId; // from the last check
};
