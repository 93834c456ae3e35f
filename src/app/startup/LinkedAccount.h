#pragma once
#include "core/Singleton.h"
#include "engine/core/Routine.h"
#include "engine/core/Value.h"
#include "net/SQServer.h"

class LKPlayerData;

// An account elsewhere that the player can link to the game account, to find it again on another device. The talk with the game
// server is the same for all of them: it is asked who the signed-in identity belongs to, and then
//  - nobody: it is linked to this account (connect);
//  - this account: all is well;
//  - another account: the player keeps the game of this device, and the link moves here (remap), or takes over the other game (restore).
class LinkedAccount : public Component {
    COMPONENT(LinkedAccount, Component)
public:
    using LoginType = SQServer::LoginType;

    static Ref<LinkedAccount> Find(LoginType type); // none for logins that are no linked accounts

    virtual void Link() = 0;   // signs in, and goes on with the server
    virtual void Logout() = 0; // on this device alone
    virtual bool IsLoggedIn() const;

    void LoginCheckAuthCallback(const Value& reply, int status);
    // The player has chosen whose game to keep: that of this device (remap), or that of the linked account.
    virtual void OnConfirmRemapOrRestoreUserData(bool isRemap);
    void OnConfirmOverrideLinkedAccount();
    void OnConfirmLoadLinkedAccount();

    std::string userId; // of an account that has refused this device; the next sign-in makes it a trusted one

protected:
    struct Traits {
        LoginType type;
        const char* preference;                // holds the identity on this device
        const char* reward = nullptr;          // by this the server says that linking has just been rewarded
        bool LKPlayerData::* isUsed = nullptr; // its mark in the profile
        bool sendsAdId = false;
    };
    explicit LinkedAccount(const Traits& traits) : m_traits(traits) {}

    virtual std::string GetIdentity() const = 0; // as the server knows it
    virtual std::string GetToken() const = 0;
    std::string GetLinkID() const; // the identity that was linked when this session began

    // ---- The steps, in their order. The virtual ones are where the providers differ.

    void LoginCallback(bool success, const std::string& error); // from the provider
    virtual void AskServer();
    virtual bool ReadCheck(const Value& record) { return record.Contains("is_new"); } // false ends the flow
    virtual void OnNewIdentity();
    virtual void ForgetSignIn() { Logout(); }
    virtual void ShowPromptDialog();
    void Connect();
    virtual void OnConnectAnswered(bool isLinked) {}
    virtual void OnRemapAnswered(bool isLinked) {}
    virtual void OnRestoreAnswered(bool isRestored) {}
    void Disconnect(const std::string& identity, LoginType type, Callback<> done); // any reply counts

    void ShowSignInFailure(Callback<> onClose);
    void ForgetIdentity();

    Value m_record = ValueMap(); // what the server told of the other account

private:
    void ShowReward(const Value& data);
    Routine Restore();
    void LeaveThisAccount();

    const Traits m_traits;
    std::string m_linkedUserId; // of the other account
};

// Each kind has one instance, made on first use.
template <class T>
class LinkedAccountOf : public LinkedAccount {
public:
    static const Ref<T>& Instance()
    {
        if (!s_instance) s_instance = &static_cast<T&>(MakeBelowSharedParent(ClassOf<T>(), true));
        return s_instance;
    }
    static bool HasInstance() { return bool(s_instance); }

protected:
    using LinkedAccount::LinkedAccount;

private:
    static inline Ref<T> s_instance;
};
