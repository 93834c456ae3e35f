#pragma once
#include "engine/core/Callback.h"
#include "engine/core/Value.h"
#include "net/SQServer.h"

class Component;
class LKPlayerData;
class Routine;
class SpindleSessionManager;

// An account elsewhere that the player can link to the game account, to find it again on another device. Each provider's manager
// is a component that also derives from this, since the talk with the game server is the same for all of them. The server is asked
// who the signed-in identity belongs to:
//  - nobody: it is linked to this account (connect);
//  - this account: all is well;
//  - another account: the player keeps the game of this device, and the link moves here (remap), or takes over the other game (restore).
class LinkedAccount {
public:
    using LoginType = SQServer::LoginType;

    static LinkedAccount* Find(LoginType type); // none for logins that are no linked accounts

    virtual void Link() = 0;   // signs in, and goes on with the server
    virtual void Logout() = 0; // on this device alone; may be called on any thread
    virtual bool IsLoggedIn() const;

    void LoginCheckAuthCallback(const Value& reply, int status);
    virtual void ShowPromptDialog();
    // The player has chosen whose game to keep: that of this device (remap), or that of the linked account.
    virtual void OnConfirmRemapOrRestoreUserData(bool isRemap);
    virtual void OnConfirmOverrideLinkedAccount() = 0;
    void OnConfirmLoadLinkedAccount();

    std::string userId; // of an account that has refused this device; the next sign-in makes it a trusted one

protected:
    struct Traits {
        LoginType type;
        const char* nameKey;                   // of the provider's name, for the player
        const char* preference;                // holds the identity on this device
        const char* rewardFlag = nullptr;      // by this the server says that linking has just been rewarded
        bool LKPlayerData::* isUsed = nullptr; // its mark in the profile
    };
    explicit LinkedAccount(const Traits& traits) : m_traits(traits) {}
    ~LinkedAccount() = default;

    // ---- Where the providers differ

    virtual std::string GetIdentity() const = 0; // as the server knows it
    virtual std::string GetToken() const = 0;
    virtual bool ReadCheck(const Value& record) { return true; } // false ends the flow
    virtual void OnNewIdentity();
    virtual void ForgetSignIn() { Logout(); }
    virtual void Connect() = 0;
    virtual void OnRestoreAnswered(bool isRestored) {}

    // ---- Steps that they share

    static constexpr int kNoReply = 0, kAgreed = 200; // statuses
    static SpindleSessionManager& Session();
    // A handler that passes on the "data" of a reply, null when it has none. Lost requests are left to the network's own popups.
    static SQServer::JsonResponseHandler WithData(Callback<const Value&> handler);
    // For what the player has asked for: null also when no answer comes. Another try is the same step for the server.
    static SQServer::JsonResponseHandler WithDataOrNone(Callback<const Value&> handler);
    static SQServer::JsonResponseHandler BehindRing(SQServer::JsonResponseHandler handler); // the player waits until the answer has come
    static SQServer::JsonResponseHandler IfUnlinked(Callback<> done, Callback<> tryAgain);  // else the player is told
    static void RefreshHome();

    std::string GetLinkID() const; // the identity that was linked when this session began
    void AskServer();              // after the provider's sign-in has worked
    void ExplainFailure(const std::string& providerError);
    static void ShowSignInFailure(Callback<> tryAgain, Callback<> giveUp = nullptr);
    static void ShowFailure(const char* title, Callback<> tryAgain, Callback<> giveUp = nullptr);
    void ShowReward(const Value& data); // if the reply tells of one
    void ForgetIdentity();

    Value m_record = ValueMap(); // what the server told of the other account

private:
    Component& Host();
    bool SignsInByItself() const; // as the device's game services do
    template <class... A>
    Callback<A...> BindStep(void (LinkedAccount::*step)(A...));
    void LeaveThisAccount();
    Routine Restore();

    const Traits m_traits;
    std::string m_linkedUserId; // of the other account
};
