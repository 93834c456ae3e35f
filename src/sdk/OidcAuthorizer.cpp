#include "sdk/OidcAuthorizer.h"

#include "engine/core/NotBuilt.h"
#include "engine/system/Services.h"

void OidcAuthorizer::Login(Callback<const AuthResult&> done, bool)
{
    NOT_BUILT(); // the way through the browser
    Services::Get().norvane.LogIn({}, [done](const AccountLogin::Answer& answer) {
        done({.Success = answer.success, .Error = answer.error, .IdToken = answer.identityToken, .AccessToken = answer.token});
    });
}

void OidcAuthorizer::Logout(const std::string&, Callback<> done) { Services::Get().norvane.LogOut(std::move(done)); }
