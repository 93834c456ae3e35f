#pragma once
#include "core/Singleton.h"
#include "engine/core/Routine.h"
#include "engine/core/Value.h"

struct AccountAnswer;

// Facebook's own SDK, started when it is first needed. The game's instance is an LKFacebookManager, which links the accounts.
class ZQXFacebookManager : public ZQXSingleton<ZQXFacebookManager> {
    COMPONENT(ZQXFacebookManager, ZQXSingleton<ZQXFacebookManager>)
public:
    using LoginCallback = Callback<bool, const std::string&>;            // success, or the SDK's error
    using FacebookCallback = Callback<const std::string&, const Value&>; // an error, or the result

    static std::string FbUserId(); // "fb_" and the player's id there; empty when none is known
    static std::string FbEmail();
    static std::string GetAccessToken();
    static bool IsLoggedIn();
    // Tells Facebook's app which build of the game to return to; empty for unknown ones.
    virtual std::string GetURLSchemeSuffix() const { return {}; }

    // Only the first caller waits for the SDK, 3 s at most; later ones are called at once.
    void Init(Callback<> initialized);
    void Login(const List<std::string>& permissions, LoginCallback done);
    void RemoveLoginCallback(const LoginCallback& callback);
    // Notes the player's e-mail address when it arrives. The callback does not wait for that, and is told nothing.
    void GetMyInfo(FacebookCallback asked = nullptr);
    virtual void Logout(); // may be called on any thread
    void Reset() { Logout(); }

private:
    enum class State { NotStarted, Starting, Started };

    void InitCallback();
    Routine GiveUpWaiting();
    Routine WaitForStart();
    Routine LoginWhenStarted(List<std::string> permissions, LoginCallback done);
    void OnLoginResult(const AccountAnswer& result);
    void OnProfile(const AccountAnswer& profile);
    void DoLogout();
    Routine LogoutWhenStarted();

    State m_state = State::NotStarted;
    Callback<> m_initialized;
    LoginCallback m_loginCallback;
    RoutineHandle m_timeOut;
};
