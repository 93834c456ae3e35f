#pragma once
#include "engine/core/Callback.h"

#include <string>

struct AuthResult {
    bool Success = false; // an access token was obtained
    std::string Error, IdToken, AccessToken;
};

// Signs the player in to the maker's identity service, and out of it.
class OidcAuthorizer {
public:
    void Login(Callback<const AuthResult&> done, bool forceNewSession);
    void Logout(const std::string& idToken, Callback<> done);
};

class AuthorizerFactory {
public:
    static Ptr<OidcAuthorizer> Create() { return New<OidcAuthorizer>(); } // the one for this system
};
