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
