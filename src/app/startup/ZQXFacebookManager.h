#pragma once
#include "core/Singleton.h"
#include "engine/core/Routine.h"
#include "engine/system/Services.h"

// Facebook's own SDK, started when it is first needed. It knows nothing of the game's accounts; LKFacebookManager does.
class ZQXFacebookManager : public ZQXSingleton<ZQXFacebookManager> {
    COMPONENT(ZQXFacebookManager, ZQXSingleton<ZQXFacebookManager>)
public:
    using LoginCallback = Callback<bool, const std::string&>; // success, or the SDK's error

    static std::string FbUserId(); // "fb_" and the player's id there; empty when none is known
    static std::string FbEmail();
    static std::string GetAccessToken();

    // Only the first caller waits for the SDK, 3 s at most; later ones are called at once.
    void Init(Callback<> initialized = nullptr);
    void Login(const List<std::string>& permissions, LoginCallback done);
    void RemoveLoginCallback(const LoginCallback& callback);
    void GetMyInfo(); // notes the player's e-mail address when it arrives
    void Logout();
    void Reset() { Logout(); }

private:
    enum class State { NotStarted, Starting, Started };

    void OnStarted();
    Routine GiveUpWaiting();
    Routine WaitForStart();
    Routine LoginWhenStarted(List<std::string> permissions, LoginCallback done);
    Routine LogoutWhenStarted();
    void OnLoginResult(const AccountLogin::Answer& result);

    State m_state = State::NotStarted;
    Callback<> m_initialized;
    LoginCallback m_loginCallback;
    RoutineHandle m_timeOut;
};
