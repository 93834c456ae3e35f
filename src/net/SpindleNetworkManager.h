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
    std::string HeaderToString() const;                           // "name:value--" for each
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
    enum class WhoTells { Network, Caller }; // that the server has failed while the player waits
    using Reply = Task<Ptr<SpindleResponseData>>;

    static constexpr int kTimeout = 30;                                  // s, of one attempt
    static constexpr const char* kUserAgent = "Dodizudez Explorer v0.1"; // the server knows the game by it

    // It leaves at the manager's next frame step, with the login as it is then: the caller may still be storing that.
    // A `json` body takes the place of the form.
    Reply SendRequest(std::string url, Method method, Value payload = ValueMap(), WebRequest::Fields headers = {},
        std::optional<std::string> json = {}, WhoTells whoTells = WhoTells::Network);
    // Stamps the payload and answers its signature, which the caller adds last.
    std::string SignDictionary(const Value& payload) { return SignDictionary(payload, currentNonce, ClientKey()); }
    static std::string SignDictionary(const Value& payload, const std::string& nonce, const std::string& key);
    static WebRequest::Fields FormOf(const Value& payload);
    void SaveCookies(const SpindleResponseData& reply);
    std::string GetRequestHistory() const;
    void Reset(); // for a reload of the game
    static void ShouldShowConnectErrorPopup();
    static bool IsOnline() { return Instance()->currentNetworkReachability != Reachability::None; }

    void OnCreated() override;
    void OnFrame() override;

    std::string currentNonce; // from the server; part of every signature
    Reachability currentNetworkReachability = Reachability::LocalNetwork;
    Reachability tempNetworkReachability = Reachability::LocalNetwork; // of the last poll: ahead of that while a change is being told

private:
    Promise<bool> WaitForTurn(); // false: it is not to be sent any more
    void ReleaseQueue(bool mayLeave);
    void PollReachability();
    Value Sign(const Value& payload);
    const std::string& ClientKey();
    WebRequest::Fields OpenHeaders(Method method, const WebRequest::Fields& extra, const char* contentType); // those that reports may show
    void AddLogin(WebRequest& request, const std::string& url) const;
    static void Track(const WebRequest& request, const std::string& address, double started, bool isRetry, const std::string& headerLog);

    std::string m_clientKey, m_cookies;
    std::optional<std::string> m_tag; // of the last reply
    List<Promise<bool>> m_queued;
    List<Ptr<WebRequest>> m_running;
    List<std::string> m_history;
    float m_sincePoll = 0;
};
