#pragma once
#include "core/Singleton.h"
#include "engine/core/Event.h"
#include "engine/core/Routine.h"

// The sign-in to the game services of the system. The game's instance is an LKGameCenterManager, which links the accounts.
class ZQXGameCenterManager : public ZQXSingleton<ZQXGameCenterManager> {
    COMPONENT(ZQXGameCenterManager, ZQXSingleton<ZQXGameCenterManager>)
public:
    static std::string GameCenterID(); // "gpgs_" and the player's id; empty when nobody is signed in
    static bool IsSignedIn();
    virtual bool IsGameCenterAvailable() const { return false; }

    virtual void AuthenticateTheFirstTime(); // with each start of the game; nothing follows from it
    void Init() { SignIn(false); }
    void SignIn(bool forAchievements);
    void CancelAuthen();    // counts a sign-in that is still open as failed; an answer that comes later counts, too
    virtual bool SignOut(); // only the system can; answers whether somebody is signed in

    Event<bool> OnLoginResponse; // each outcome of a sign-in

protected:
    static bool IsIPhone();
    static void NoteDeclined();
    void ListenOnce(const Callback<bool>& listener); // however often it is asked for
    virtual void UserAuthenticatedCallback(bool success);
    virtual void OnSignInGameCenterCallback(bool success) {}

private:
    void callOnLoginResponse(bool success);
    Routine GiveUpWaiting();

    bool m_isSigningIn = false;
    RoutineHandle m_timeOut;
};
