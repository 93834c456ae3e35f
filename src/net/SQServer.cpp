#include "net/SQServer.h"

#include "engine/core/Json.h"
#include "net/SQSettings.h"
#include "net/SpindleNetworkManager.h"
#include "sdk/AnalyticsPackage.h"

using Method = SpindleNetworkManager::Method;

static void Send(const std::string& path, Method method, const ValueMap& form, const SQServer::JsonResponseHandler& callback)
{
    SpindleNetworkManager::Instance()
        ->SendRequest(SQSettings::SERVER_URL() + path, method, form)
        .Then([callback](const Ptr<SpindleResponseData>& reply) { callback(Json::Parse(reply->Data), reply->StatusCode); })
        .Catch([callback](const std::exception&) { callback(Value(), 0); });
}

static ValueMap LinkForm(const std::string& connectId, const std::string& token, SQServer::LoginType type, const std::string& adId = {})
{
    ValueMap form{{"connect_id", connectId}, {"login_type", int(type)}, {"trusted_device_id", AnalyticsPackage::GetDeviceToken()}};
    if (!adId.empty()) form.Set("ads_id", adId);
    if (type == SQServer::LoginType::FACEBOOK) form.Set("facebook_user_token", token);
    if (type == SQServer::LoginType::NORVANEID) form.Set("norvane_user_token", token);
    if (type == SQServer::LoginType::APPLE) form.Set("apple_user_token", token);
    return form;
}

void SQServer::ConnectAuth(const std::string& connectId, const std::string& token, LoginType type, JsonResponseHandler callback)
{
    Send("account/connectAuth/", Method::Post, LinkForm(connectId, token, type), callback);
}
void SQServer::RemapAuth(const std::string& connectId, const std::string& token, LoginType type, JsonResponseHandler callback, const std::string& adId)
{
    Send("account/remapAuth/", Method::Post, LinkForm(connectId, token, type, adId), callback);
}
void SQServer::DisconnectAuth(const std::string& connectId, LoginType type, JsonResponseHandler callback)
{
    Send("account/disconnectAuth/", Method::Post, {{"connect_id", connectId}, {"type", int(type)}}, callback);
}
void SQServer::CheckAuth(const std::string& connectId, LoginType type, JsonResponseHandler callback, const std::string& norvaneToken)
{
    Send("account/checkAuth/?connect_id=" + EncodeUrlPart(connectId) + "&type=" + std::to_string(int(type)) + "&trusted_device_id=" +
             EncodeUrlPart(AnalyticsPackage::GetDeviceToken()) + "&norvane_user_token=" + EncodeUrlPart(norvaneToken),
         Method::Get, {}, callback);
}
void SQServer::UpdateChat(const std::string& globalChatId, JsonResponseHandler callback)
{
    Send("account/update_chat/", Method::Post, {{"global_chat_id", globalChatId}}, callback);
}
void SQServer::PostFeatureGateUpdate(const std::string& featureGates, JsonResponseHandler callback)
{
    Send("ic_multiplayer/gates/", Method::Post, {{"feature_gate", featureGates}}, callback);
}
void SQServer::GetTime(JsonResponseHandler callback) { Send("time/", Method::Get, {}, callback); }
