#pragma once
#include "net/SQServer.h"

class SQWebFileServer;

// The oldest login: by the device's id, after the server has been greeted once.
class SQAuth : public Shared {
public:
    SQAuth(Ptr<SQServer> server, Ptr<SQWebFileServer> files) : m_server(std::move(server)), m_files(std::move(files)) {}

    void AuthUser(const std::string& deviceId, const std::string& aliasId, const std::string& adId, SQServer::JsonResponseHandler callback);

    std::string currentNonce;

private:
    void LogIn(const std::string& deviceId, const std::string& aliasId, const std::string& adId, SQServer::JsonResponseHandler callback);

    Ptr<SQServer> m_server;
    Ptr<SQWebFileServer> m_files;
};
