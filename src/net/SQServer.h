#pragma once
#include "engine/core/Enum.h"
#include "net/TFServer.h"

// Requests about accounts that are linked to others, and a few small ones. The network manager signs them as they go out.
class SQServer : public Shared {
public:
    ENUM_IN_CLASS(LoginType, GENERIC = 0, FACEBOOK = 1, APPLE = 4, GC = 5, GPGS = 6, NORVANEID = 7, ADS_ID = 8)
    using JsonResponseHandler = TFServer::JsonResponseHandler;

    explicit SQServer(Ptr<CookieContainer> cookies = nullptr) : tfServer(std::move(cookies)) {}

    void ConnectAuth(const std::string& connectId, const std::string& token, LoginType type, JsonResponseHandler callback);
    void RemapAuth(
        const std::string& connectId, const std::string& token, LoginType type, JsonResponseHandler callback, const std::string& adId = {});
    static bool HasOpenLink(); // one of these two was sent, and its answer got lost
    void DisconnectAuth(const std::string& connectId, LoginType type, JsonResponseHandler callback);
    void CheckAuth(const std::string& connectId, LoginType type, JsonResponseHandler callback, const std::string& norvaneToken = {});
    void UpdateChat(const std::string& globalChatId, JsonResponseHandler callback);
    void PostFeatureGateUpdate(const std::string& featureGates, JsonResponseHandler callback);
    void GetTime(JsonResponseHandler callback);

    // ---- The older login; the session manager has its own

    void PreAuth(JsonResponseHandler callback);
    void GcLogin(const std::string& deviceId, const std::string& aliasId, const std::string& adId, JsonResponseHandler callback);
    void FbLogin(const std::string& playerId, const std::string& fbUserId, JsonResponseHandler callback);
    void GetSettings(JsonResponseHandler callback);
    void SetLoggedOut() { tfServer.ShortCircuitAllRequests(); }
    // Stamps the form and answers its signature. The network manager signs anew whatever is sent.
    static std::string SignDictionary(const Value& data, const std::string& usedNonce, const std::string& secret);
    static bool IsNetworkError(const Value& response);

    TFServer tfServer;
};
