#pragma once
#include "engine/core/Callback.h"
#include "engine/core/Value.h"

#include <optional>

class CookieContainer;

// Requests whose reply goes straight to the caller, past the message hub.
class TFServer {
public:
    using Headers = std::vector<std::pair<std::string, std::string>>;
    // The reply, null when it is no JSON object, and its status. 0: no reply came, and none will.
    using JsonResponseHandler = Callback<const Value&, int>;
    using JsonStringHandler = Callback<const std::string&, int>;

    static constexpr const char* ERROR_KEY = "error";
    static constexpr const char* NETWORK_ERROR = "Network error";
    static constexpr const char* NETWORK_ERROR_JSON = R"({"success": false, "error": "Network error"})";

    explicit TFServer(Ptr<CookieContainer> cookies = nullptr) : cookies(std::move(cookies)) {}

    // Through the network manager: signed, and with the login.
    static void PostToJSON(const std::string& url, const Value& postDict, JsonResponseHandler callback, Headers extraHeaders = {});
    static void GetToJSON(const std::string& url, JsonResponseHandler callback, Headers extraHeaders = {});

    // The older road: unsigned, with cookies of its own. Whatever fails is answered with NETWORK_ERROR_JSON.
    void PostToString(const std::string& url, const Value& postDict, JsonStringHandler callback, const Headers& extraHeaders = {}) const;
    std::optional<std::string> GetCookie(const std::string& uri, const std::string& key) const;
    void ShortCircuitAllRequests() { shortCircuitRequests = true; } // nothing leaves on that road any more

private:
    Ptr<CookieContainer> cookies;
    bool shortCircuitRequests = false;
};
