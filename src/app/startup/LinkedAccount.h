#pragma once
#include "core/BusComponent.h"
#include "engine/core/Value.h"
#include "engine/system/Services.h"
#include "net/SQServer.h"

class LKPlayerData;

// An account elsewhere that the player can link to the game account, to find it again on another device. The talk with the game
// server is the same for all of them: it is asked who the signed-in identity belongs to, and then
//  - nobody: it is linked to this account;
//  - this account: all is well;
//  - another account: the player keeps the game of this device, and the link moves here, or takes over the other game.
class LinkedAccount : public Component {
    COMPONENT(LinkedAccount, Component)
public:
    using LoginType = SQServer::LoginType;

    static Ref<LinkedAccount> Find(LoginType type); // none for logins that are no linked accounts

    virtual void Link() = 0; // signs in, and goes on with the server
    virtual void Logout() = 0; // on this device alone
    virtual bool IsLoggedIn() const;
    virtual void Unlink(Callback<> done); // the server forgets the link, too
    // The player has chosen whose game to keep: that of this device, or that of the linked account.
    virtual void OnConfirmRemapOrRestoreUserData(bool keepsDevice) { keepsDevice ? OnConfirmOverrideLinkedAccount() : OnConfirmLoadLinkedAccount(); }
    void OnConfirmOverrideLinkedAccount();
    void OnConfirmLoadLinkedAccount();

    std::string userId; // of an account for which this device has to become a trusted one

protected:
    struct Traits {
        LoginType type;
        const char* preference; // holds the identity on this device
        const char* reward;     // the server says by it that linking has just been rewarded; none without rewards
        bool LKPlayerData::*isUsed;
    };
    explicit LinkedAccount(const Traits& traits) : m_traits(traits) {}

    virtual std::string GetIdentity() const = 0; // as the server knows it
    virtual std::string GetToken() const { return {}; }
    void LogInWith(AccountLogin& service, const List<std::string>& permissions, Callback<const AccountLogin::Answer&> success);
    virtual void AskServer(); // who the signed-in identity belongs to
    void CheckIdentity(const std::string& identity, const std::string& token = {});

    virtual void OnChecked(const Value& record) {}
    virtual void OnNewIdentity();
    virtual void ShowPromptDialog();
    void Connect();
    virtual void OnLinked() {}          // by a connect, a remap or a restore
    virtual void OnConnectRefused() {}
    virtual void OnRemapRefused();
    virtual void OnRestoreFailed() {}
    void ShowSignInFailure(); // closing it signs out
    void ForgetIdentity();

    std::string m_linkedUserId; // of the other account
    Value m_record;             // what the server told of it

private:
    void LoginCheckAuthCallback(const Value& reply, int status);
    void ShowReward(const Value& data);
    void OnRestored();

    const Traits m_traits;
};

// Each kind has one instance, made on first use.
template <class T>
class LinkedAccountOf : public LinkedAccount {
public:
    static const Ref<T>& Instance()
    {
        if (!s_instance) s_instance = FindFirst<T>();
        if (!s_instance) s_instance = &static_cast<T&>(MakeBelowSharedParent(ClassOf<T>(), true));
        return s_instance;
    }

protected:
    using LinkedAccount::LinkedAccount;

private:
    static inline Ref<T> s_instance;
};
