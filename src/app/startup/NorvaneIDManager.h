#pragma once
#include "app/startup/LinkedAccount.h"

// The maker's own accounts. The server, not the game, names the identity.
class NorvaneIDManager : public LinkedAccountOf<NorvaneIDManager> {
    COMPONENT(NorvaneIDManager, LinkedAccount)
public:
    NorvaneIDManager();
    static bool IsEnable();
    void Link() override;
    void Logout() override;
    void Unlink(Callback<> done) override; // and then the game starts anew

protected:
    std::string GetIdentity() const override { return m_connectId; }
    std::string GetToken() const override;
    void AskServer() override;
    void OnChecked(const Value& record) override;
    void OnLinked() override;
    void OnConnectRefused() override { ShowSignInFailure(); }
    void OnRestoreFailed() override { ForgetIdentity(); }

private:
    std::string m_connectId;
};
