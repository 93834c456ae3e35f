#pragma once
#include "engine/core/Callback.h"
#include "engine/core/Map.h"
#include "engine/core/Task.h"
#include "sdk/identity/LocalHttpListener.h"

#include <string>

struct AuthResult {
    bool Success = false; // an access token was obtained
    std::string Error, IdToken, AccessToken;
    static constexpr char kNoTokens[] = "the identity service gave no tokens";
};

// Signs the player in to the maker's identity service, and out of it. The login page opens in a browser; its way back is a link of the
// game, LARKSPUR://loggedin/?code=...&state=..., whose code is exchanged for tokens. Where the settings name no scheme for such links, it
// is a port of this machine. One login at a time: a new one drops the other.
class OidcAuthorizer : public Shared {
public:
    // When the player just closes the browser, no answer comes.
    void Login(Callback<const AuthResult&> done, bool forceNewSession);
    void Logout(const std::string& idToken, Callback<> done);

private:
    std::string ListenHere();
    void OnLink(std::string address);
    void OnRedirect(Map<std::string, std::string> query);
    static void StopWaiting();
    static Task<> HandleLoginRequest(Ptr<OidcAuthorizer> self, Map<std::string, std::string> query); // nobody else may keep it
    void FinishLogin(AuthResult result);

    std::string m_state, m_redirectUri;
    LocalHttpListener m_listener;
    Callback<const AuthResult&> m_done;
};

class AuthorizerFactory {
public:
    static Ptr<OidcAuthorizer> Create() { return New<OidcAuthorizer>(); } // the one for this system
};
