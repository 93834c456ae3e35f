#include "net/SQSettings.h"

#include "core/TFUtils.h"
#include "engine/core/Json.h"
#include "app/startup/SpindleLoadingUtils.h"

struct ServerAddresses {
    std::string server, version, odlVersion, odbVersion, odlBranch, feudServer, lobby, feudLobby, clientKey;
};
static ServerAddresses s_addresses;

void SQSettings::Init()
{
    if (!s_addresses.server.empty()) return;
    const Value file = Json::Parse(TFUtils::GetJsonFileContent("server_settings.json"));
    ServerAddresses read;
    read.server = TFUtils::LoadString(file, "server_url");
    read.lobby = TFUtils::LoadString(file, "lobby_url");
    read.feudServer = TFUtils::LoadString(file, "ff_server_url");
    read.feudLobby = TFUtils::LoadString(file, "ff_lobby_url");
    read.version = TFUtils::LoadString(file, "version_file_url");
    read.odlVersion = TFUtils::LoadString(file, "odl_version_url", "") + "?_version=" + SpindleLoadingUtils::clientNativeVersion();
    read.odbVersion = TFUtils::LoadString(file, "odb_version_url", "");
    read.odlBranch = TFUtils::LoadString(file, "odl_branch_name", "");
    read.clientKey = TFUtils::LoadString(file, "client_key", "");
    s_addresses = std::move(read);
}

const std::string& SQSettings::SERVER_URL() { return s_addresses.server; }
const std::string& SQSettings::VERSION_URL() { return s_addresses.version; }
const std::string& SQSettings::ODL_VERSION_URL() { return s_addresses.odlVersion; }
const std::string& SQSettings::ODB_VERSION_URL() { return s_addresses.odbVersion; }
const std::string& SQSettings::ODL_BRANCH_NAME() { return s_addresses.odlBranch; }
const std::string& SQSettings::CLIENT_KEY() { return s_addresses.clientKey; }
const std::string& SQSettings::FF_SERVER_URL() { return s_addresses.feudServer; }
const std::string& SQSettings::LOBBY_URL() { return s_addresses.lobby; }
const std::string& SQSettings::FEUD_LOBBY_URL() { return s_addresses.feudLobby; }
