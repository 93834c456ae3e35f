#pragma once
#include "core/Singleton.h"
#include "engine/core/Task.h"
#include "engine/core/Value.h"
#include "engine/net/WebRequest.h"
#include "engine/system/Device.h"

// A reply of the game server, whatever its status.
class SpindleResponseData {
public:
    int StatusCode = 0;
    std::string Data; // the body; "{}" in place of an empty one
    WebRequest::Fields Headers;

    std::string GetFirstHeaderValue(std::string_view name) const; // in any letter case; empty without one
    std::string DataSize() const;                                 // in megabytes, "0.123"
};

// No answer to a request will come any more.
struct NoReply : std::runtime_error {
    NoReply(const std::string& what, bool wasSent) : runtime_error(what), wasSent(wasSent) {}
    bool wasSent; // the server may have acted on it
};

// Every request to the game server goes through here: it is signed, gets cookie, versions and time-out, and is sent once more
// when no answer came. The promise is rejected with a NoReply when none will come any more, and forgotten by a reload of the game.
class SpindleNetworkManager : public SpindleSingleton<SpindleNetworkManager> {
    COMPONENT(SpindleNetworkManager, SpindleSingleton<SpindleNetworkManager>)
public:
    enum class Method { Get, Head, Post };
    using Reply = Task<Ptr<SpindleResponseData>>;

    // A `json` body takes the place of the form.
    Reply SendRequest(std::string url, Method method, Value payload = ValueMap(), WebRequest::Fields headers = {}, std::optional<std::string> json = {});
    // Stamps the payload and answers its signature, which the caller adds last.
    std::string SignDictionary(const Value& payload);
    void SaveCookies(const SpindleResponseData& reply);
    std::string GetRequestHistory() const;
    void Reset(); // for a reload of the game
    static void ShouldShowConnectErrorPopup();

    void OnCreated() override;
    void OnFrame() override;

    std::string currentNonce; // from the server; part of every signature
    Reachability currentNetworkReachability = Reachability::LocalNetwork;

private:
    Value Sign(const Value& payload);
    std::string SetHeaders(WebRequest& request, const std::string& url, Method method, const WebRequest::Fields& headers); // answers them for reports
    static void Track(const WebRequest& request, const std::string& url, double started, bool isRetry, const std::string& headerLog);

    std::string m_clientKey, m_cookies;
    std::optional<std::string> m_tag; // of the last reply
    List<Ptr<WebRequest>> m_running;
    List<std::string> m_history;
    float m_sincePoll = 0;
};
