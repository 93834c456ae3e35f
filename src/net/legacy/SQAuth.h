#pragma once
#include "net/SQServer.h"

class SQWebFileServer;

// The oldest login: by the device's id, after the server has been greeted once.
class SQAuth : public Shared {
public:
    SQAuth(Ptr<SQServer> server, Ptr<SQWebFileServer> files) : m_server(std::move(server)), m_files(std::move(files)) {}

    void AuthUser(const std::string& deviceId, const std::string& aliasId, const std::string& adId, SQServer::JsonResponseHandler callback);

    // ---- Accounts elsewhere; see SQServer

    using LoginType = SQServer::LoginType;
    using Done = SQServer::JsonResponseHandler;
    void FbLogin(const std::string& playerId, const std::string& fbUserId, Done callback);
    void ConnectAuth(const std::string& id, const std::string& token, LoginType type, Done callback);
    void RemapAuth(const std::string& id, const std::string& token, LoginType type, Done callback, const std::string& adId = {});
    void DisconnectAuth(const std::string& id, LoginType type, Done callback);
    void AuthFacebook(const std::string& id, const std::string& token, Done callback);
    void RemapAuthFacebook(const std::string& id, const std::string& token, Done callback);
    void DisconnectAuthFacebook(const std::string& id, Done callback);

    std::string currentNonce;

private:
    void LogIn(const std::string& deviceId, const std::string& aliasId, const std::string& adId, SQServer::JsonResponseHandler callback);

    Ptr<SQServer> m_server;
    Ptr<SQWebFileServer> m_files;
};
