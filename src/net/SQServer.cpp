#include "net/SQServer.h"

#include "app/startup/SpindleLoadingUtils.h"
#include "app/startup/StartUpReports.h"
#include "engine/core/Random.h"
#include "engine/core/Reset.h"
#include "engine/net/WebRequest.h"
#include "net/SpindleNetworkManager.h"
#include "net/SQSettings.h"
#include "sdk/AnalyticsPackage.h"

static void Post(const std::string& path, const ValueMap& form, const SQServer::JsonResponseHandler& callback)
{
    TFServer::PostToJSON(SQSettings::SERVER_URL() + path, form, callback);
}

static void Get(const std::string& path, const SQServer::JsonResponseHandler& callback)
{
    TFServer::GetToJSON(SQSettings::SERVER_URL() + path, callback);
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

// Until its answer has come, a link is asked for under the same id: then the server says again what it has paid for it.
static std::string s_openLink, s_linkId;
static const OnReload s_reset([] { s_openLink.clear(); });

static void PostLink(const std::string& path, const ValueMap& form, const SQServer::JsonResponseHandler& callback)
{
    const std::string link = path + form["connect_id"].Text();
    if (std::exchange(s_openLink, link) != link) s_linkId = Random::Guid();
    const auto onReply = [callback](const Value& reply, int status) {
        if (status != 0) s_openLink.clear();
        callback(reply, status);
    };
    TFServer::PostToJSON(SQSettings::SERVER_URL() + path, form, onReply, {{"X-Request-Id", s_linkId}});
}

bool SQServer::HasOpenLink() { return !s_openLink.empty(); }

void SQServer::ConnectAuth(const std::string& connectId, const std::string& token, LoginType type, JsonResponseHandler callback)
{
    PostLink("account/connectAuth/", LinkForm(connectId, token, type), callback);
}

void SQServer::RemapAuth(
    const std::string& connectId, const std::string& token, LoginType type, JsonResponseHandler callback, const std::string& adId)
{
    PostLink("account/remapAuth/", LinkForm(connectId, token, type, adId), callback);
}

void SQServer::DisconnectAuth(const std::string& connectId, LoginType type, JsonResponseHandler callback)
{
    Post("account/disconnectAuth/", {{"connect_id", connectId}, {"type", int(type)}}, callback);
}

void SQServer::CheckAuth(const std::string& connectId, LoginType type, JsonResponseHandler callback, const std::string& norvaneToken)
{
    Get(std::string(SpindleLoadingUtils::CHECK_AUTH_URL) + "?connect_id=" + EncodeUrlPart(connectId) +
            "&type=" + std::to_string(int(type)) + "&trusted_device_id=" + EncodeUrlPart(AnalyticsPackage::GetDeviceToken()) +
            "&norvane_user_token=" + EncodeUrlPart(norvaneToken),
        callback);
}

void SQServer::UpdateChat(const std::string& globalChatId, JsonResponseHandler callback)
{
    Post("account/update_chat/", {{"global_chat_id", globalChatId}}, callback);
}

void SQServer::PostFeatureGateUpdate(const std::string& featureGates, JsonResponseHandler callback)
{
    Post("ic_multiplayer/gates/", {{"feature_gate", featureGates}}, callback);
}

void SQServer::GetTime(JsonResponseHandler callback) { Get("time/", callback); }

// ---- The older login

void SQServer::PreAuth(JsonResponseHandler callback)
{
    LKAnalyticsManager::TrackFirstStepFTUE("PreAuth");
    Get(SpindleLoadingUtils::PRE_AUTH_URL, callback);
}

void SQServer::GcLogin(const std::string& deviceId, const std::string& aliasId, const std::string& adId, JsonResponseHandler callback)
{
    ValueMap form{{"player_id", deviceId}, {"alias", aliasId.empty() ? deviceId : aliasId}, {"feature_gate", ""},
        {"device_token", AnalyticsPackage::GetDeviceToken()}};
    if (!adId.empty()) form.Set("ad_id", adId);
    Post(SpindleLoadingUtils::GC_LOGIN_URL, form, callback);
}

void SQServer::FbLogin(const std::string& playerId, const std::string& fbUserId, JsonResponseHandler callback)
{
    Post("account/fb_connect/", {{"fb_access_token", fbUserId}, {"fb_expiration_date", 0}, {"gc_id", playerId}}, callback);
}

void SQServer::GetSettings(JsonResponseHandler callback) { Get(SQSettings::GET_SERVER_SETTINGS, callback); }

std::string SQServer::SignDictionary(const Value& data, const std::string& usedNonce, const std::string& secret)
{
    return SpindleNetworkManager::SignDictionary(data, usedNonce, secret);
}

bool SQServer::IsNetworkError(const Value& response)
{
    const Value* error = response.IsMap() ? response.Find(TFServer::ERROR_KEY) : nullptr;
    return error && *error == Value(TFServer::NETWORK_ERROR);
}
