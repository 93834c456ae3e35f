#include "net/legacy/SQAuth.h"

#include "engine/core/Json.h"
#include "net/legacy/SQWebFileServer.h"

void SQAuth::AuthUser(
    const std::string& deviceId, const std::string& aliasId, const std::string& adId, SQServer::JsonResponseHandler callback)
{
    if (!currentNonce.empty()) return LogIn(deviceId, aliasId, adId, callback);
    m_server->PreAuth(Bind(this, [=](SQAuth& self, const Value& reply, int status) {
        if (status != 200) return callback(Json::Parse(TFServer::NETWORK_ERROR_JSON), status);
        self.currentNonce = reply["data"]["nonce"].Text();
        self.LogIn(deviceId, aliasId, adId, callback);
    }));
}

void SQAuth::LogIn(const std::string& deviceId, const std::string& aliasId, const std::string& adId, SQServer::JsonResponseHandler callback)
{
    m_files->Username = aliasId.empty() ? deviceId : aliasId;
    m_server->GcLogin(deviceId, aliasId, adId, std::move(callback));
}

// ---- Accounts elsewhere

void SQAuth::FbLogin(const std::string& playerId, const std::string& fbUserId, Done callback)
{
    m_server->FbLogin(playerId, fbUserId, std::move(callback));
}

void SQAuth::ConnectAuth(const std::string& id, const std::string& token, LoginType type, Done callback)
{
    m_server->ConnectAuth(id, token, type, std::move(callback));
}

void SQAuth::RemapAuth(const std::string& id, const std::string& token, LoginType type, Done callback, const std::string& adId)
{
    m_server->RemapAuth(id, token, type, std::move(callback), adId);
}

void SQAuth::DisconnectAuth(const std::string& id, LoginType type, Done callback)
{
    m_server->DisconnectAuth(id, type, std::move(callback));
}

void SQAuth::AuthFacebook(const std::string& id, const std::string& token, Done callback)
{
    ConnectAuth(id, token, LoginType::FACEBOOK, std::move(callback));
}

void SQAuth::RemapAuthFacebook(const std::string& id, const std::string& token, Done callback)
{
    RemapAuth(id, token, LoginType::FACEBOOK, std::move(callback));
}

void SQAuth::DisconnectAuthFacebook(const std::string& id, Done callback) { DisconnectAuth(id, LoginType::FACEBOOK, std::move(callback)); }
