#pragma once
#include "engine/core/Map.h"
#include "engine/core/Task.h"
#include "engine/core/Value.h"

#include <optional>
#include <string>

// What the application is for the identity service.
struct NorvaneIdConfig {
    std::string clientId, authorizationEndpoint, logoutUrl, apiEndpoint, mobileAuthUrlScheme;
    int sessionSeconds = 7200;
    static const NorvaneIdConfig& Get();
    static void Forget();
};

// "a=1&b=two+words" behind the "?" of an address, or alone.
Map<std::string, std::string> ParseQuery(const std::string& text);

// Of the last login; none once it is too old.
class IdTokenStorage {
public:
    static std::optional<std::string> Get();
    static void Set(const std::string& token); // empty: none any more
};

// The service itself. Each answers the fields of its reply; an empty map is a reply without any, and null no good one.
namespace NorvaneIdApi {
Task<Value> ExchangeCodeForJwt(std::string code, std::string redirectUri, std::string verifier);
enum class Mfa { Status, Add, Remove }; // a second proof of who one is
Task<Value> AskForMfa(Mfa what, std::string jwt);
}
