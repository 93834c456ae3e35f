#pragma once
#include "engine/core/Callback.h"
#include "engine/core/Log.h"
#include "engine/core/Map.h"
#include "engine/core/Task.h"
#include "engine/core/Value.h"

#include <optional>
#include <string>

// To whom logins are told, and who knows the device. A host may register another one as a service, and a logger and pages, too.
class IAnalytics {
public:
    virtual ~IAnalytics() = default;
    virtual void TrackLoginStart() = 0;
    virtual void TrackLoginEnd(bool success) = 0;
    virtual void TrackLogoutStart() = 0;
    virtual void TrackLogoutEnd(bool success) = 0;
    virtual std::string DeviceToken() const = 0;
    virtual std::string GameUserId() const = 0;
};
class INorvaneIdentityLogger {
public:
    virtual ~INorvaneIdentityLogger() = default;
    virtual void Log(Severity severity, const std::string& message) = 0;
};
void LogIdentity(Severity severity, const std::string& message);

// What the application is for the identity service.
struct NorvaneIdConfig {
    std::string clientId, authorizationEndpoint, logoutUrl, apiEndpoint, mobileAuthUrlScheme;
    int sessionSeconds = 7200;
    static const NorvaneIdConfig& Get();
    static Ptr<IAnalytics> Analytics();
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
inline Function<Value, std::string, std::string, std::string> CustomCodeExchanger; // code, way back, state; in place of the service
Task<Value> ExchangeCodeForJwt(std::string code, std::string redirectUri, std::string verifier);
enum class Mfa { Status, Add, Remove }; // a second proof of who one is
Task<Value> AskForMfa(Mfa what, std::string jwt);
}
