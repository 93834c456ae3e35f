#include "net/SQSettings.h"

#include "app/startup/SpindleLoadingUtils.h"
#include "core/TFUtils.h"
#include "engine/core/Json.h"
#include "engine/net/WebRequest.h"
#include "engine/system/Files.h"

#include <stdexcept>

namespace {
struct Settings {
    std::string server, domain, feudServer, lobby, feudLobby, cdn, version, odlVersion, odlBranch, odbVersion, clientKey, publishSubscribe,
        pushKeyMask, purchasePath;
    std::string pinnedDomain, pinnedKey, pinnedAuthorityKey;
    std::string persistentAssets;
    int saveInterval = 0, patchingFileLimit = 10;
    bool displaysControllers = false;
};
} // namespace

static Settings s_settings;

void SQSettings::Forget() { s_settings = {}; }

void SQSettings::Init()
{
    if (!s_settings.server.empty()) return;
    const Value servers = Json::Parse(TFUtils::GetJsonFileContent("server_settings.json"));
    const auto optional = [&servers](std::string_view key) { return TFUtils::LoadString(servers, key, ""); };
    Settings read;
    read.server = TFUtils::LoadString(servers, "server_url");
    read.domain = HostOfUrl(read.server);
    if (read.domain.empty()) throw std::runtime_error("server_settings.json: \"server_url\" is no address");
    read.lobby = TFUtils::LoadString(servers, "lobby_url");
    read.feudServer = TFUtils::LoadString(servers, "ff_server_url");
    read.feudLobby = TFUtils::LoadString(servers, "ff_lobby_url");
    read.cdn = TFUtils::LoadString(servers, "cdn_url");
    read.odlVersion = optional("odl_version_url") + "?_version=" + SpindleLoadingUtils::clientNativeVersion();
    read.odlBranch = optional("odl_branch_name");
    read.odbVersion = optional("odb_version_url");
    read.version = TFUtils::LoadString(servers, "version_file_url");
    read.clientKey = optional("client_key");
    read.publishSubscribe = optional("publish_subscribe_url");
    read.pushKeyMask = optional("push_key_mask");
    read.purchasePath = TFUtils::LoadString(servers, "purchase_path", "ic_billing/credit_purchase/");
    read.pinnedDomain = optional("pinned_domain");
    read.pinnedKey = optional("pinned_key");
    read.pinnedAuthorityKey = optional("pinned_authority_key");

    const Value global = Json::Parse(TFUtils::GetJsonFileContent("global_settings.json"));
    read.saveInterval = TFUtils::LoadInt(global, "save_interval");
    read.patchingFileLimit = TFUtils::LoadInt(global, "patching_file_limit", 10);
    if (const Value* shows = global.Find("debugDisplayControllers")) read.displaysControllers = shows->Bool();
    read.persistentAssets = Files::PersistentFolder() + "/Contents";
    s_settings = std::move(read);
}

const std::string& SQSettings::SERVER_URL() { return s_settings.server; }
const std::string& SQSettings::SERVER_DOMAIN_NAME() { return s_settings.domain; }
const std::string& SQSettings::FF_SERVER_URL() { return s_settings.feudServer; }
const std::string& SQSettings::LOBBY_URL() { return s_settings.lobby; }
const std::string& SQSettings::FEUD_LOBBY_URL() { return s_settings.feudLobby; }
const std::string& SQSettings::CDN_URL() { return s_settings.cdn; }
const std::string& SQSettings::VERSION_URL() { return s_settings.version; }
const std::string& SQSettings::ODL_VERSION_URL() { return s_settings.odlVersion; }
const std::string& SQSettings::ODL_BRANCH_NAME() { return s_settings.odlBranch; }
const std::string& SQSettings::ODB_VERSION_URL() { return s_settings.odbVersion; }
const std::string& SQSettings::CLIENT_KEY() { return s_settings.clientKey; }
const std::string& SQSettings::PUBLISH_SUBSCRIBE_URL() { return s_settings.publishSubscribe; }
const std::string& SQSettings::PUSH_KEY_MASK() { return s_settings.pushKeyMask; }
const std::string& SQSettings::PURCHASE_PATH() { return s_settings.purchasePath; }
const std::string& SQSettings::PERSISTENT_ASSETS_PATH() { return s_settings.persistentAssets; }
int SQSettings::SAVE_INTERVAL() { return s_settings.saveInterval; }
int SQSettings::PATCHING_FILE_LIMIT() { return s_settings.patchingFileLimit; }
bool SQSettings::DebugDisplayControllers() { return s_settings.displaysControllers; }
const std::string& SQSettings::PINNED_DOMAIN() { return s_settings.pinnedDomain; }
const std::string& SQSettings::PINNED_KEY() { return s_settings.pinnedKey; }
const std::string& SQSettings::PINNED_AUTHORITY_KEY() { return s_settings.pinnedAuthorityKey; }
