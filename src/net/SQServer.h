#pragma once
#include "engine/core/Callback.h"
#include "engine/core/Enum.h"
#include "engine/core/Ptr.h"
#include "engine/core/Value.h"

// Requests about accounts that are linked to others, and a few small ones.
class SQServer : public Shared {
public:
    ENUM_IN_CLASS(LoginType, GENERIC = 0, FACEBOOK = 1, APPLE = 4, GC = 5, GPGS = 6, NORVANEID = 7, ADS_ID = 8)
    // The reply, null when it is no JSON, and its status. 0: no reply came, and none will.
    using JsonResponseHandler = Callback<const Value&, int>;

    void ConnectAuth(const std::string& connectId, const std::string& token, LoginType type, JsonResponseHandler callback);
    void RemapAuth(const std::string& connectId, const std::string& token, LoginType type, JsonResponseHandler callback, const std::string& adId = {});
    void DisconnectAuth(const std::string& connectId, LoginType type, JsonResponseHandler callback);
    void CheckAuth(const std::string& connectId, LoginType type, JsonResponseHandler callback, const std::string& norvaneToken = {});
    void UpdateChat(const std::string& globalChatId, JsonResponseHandler callback);
    void PostFeatureGateUpdate(const std::string& featureGates, JsonResponseHandler callback);
    void GetTime(JsonResponseHandler callback);
};
