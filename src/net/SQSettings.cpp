#include "net/SQSettings.h"

#include "app/startup/SpindleLoadingUtils.h"
#include "core/TFUtils.h"
#include "engine/core/Json.h"
#include "engine/core/Text.h"
#include "engine/net/WebRequest.h"
#include "engine/system/Device.h"
#include "engine/system/Files.h"
#include "net/CertificatePinning.h"

#include <stdexcept>

namespace {
struct Settings {
    std::string server, devServer, localBattle, domain, feudServer, lobby, feudLobby, cdn, version, odlVersion, odlBranch, odbVersion,
        clientKey, publishSubscribe, pushKeyMask, purchasePath;
    std::string pinnedDomain, pinnedKey, pinnedAuthorityKey;
    std::string persistentAssets, fileMask;
    List<std::string> saveMasks;
    List<int> swizzleMap;
    int saveInterval = 0, patchingFileLimit = 10;
    bool displaysControllers = false;
};
} // namespace

static Settings s_settings;

void SQSettings::Forget() { s_settings = {}; }

std::string SQSettings::getJsonPath(const std::string& url) { return TFUtils::GetAndroidFileContents(url); }

static std::string DomainOf(const std::string& serverUrl)
{
    const std::string domain = HostOfUrl(serverUrl);
    if (domain.empty()) throw std::runtime_error("The game server's address is not valid: " + serverUrl);
    return domain;
}

template <class T>
static List<T> OptionalList(const Value& settings, std::string_view key)
{
    List<T> items;
    if (const Value* list = settings.Find(key))
        for (const Value& item : list->List()) items.Add(item.To<T>());
    return items;
}

void SQSettings::Init()
{
    if (!s_settings.server.empty()) return;
    const Value servers = Json::Parse(TFUtils::GetJsonFileContent("server_settings.json"));
    const auto optional = [&servers](std::string_view key) { return TFUtils::LoadString(servers, key, ""); };
    Settings read;
    read.server = TFUtils::LoadString(servers, "server_url");
    read.devServer = optional("dev_server_url");
    read.domain = DomainOf(read.server);
    read.lobby = TFUtils::LoadString(servers, "lobby_url");
    read.feudServer = TFUtils::LoadString(servers, "ff_server_url");
    read.localBattle = optional("local_battle_url");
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
    read.fileMask = optional("file_mask");
    for (const std::string& host : OptionalList<std::string>(servers, "plain_http_hosts")) WebRequest::AllowPlain(ToLower(host));

    const Value global = Json::Parse(TFUtils::GetJsonFileContent("global_settings.json"));
    read.saveInterval = TFUtils::LoadInt(global, "save_interval");
    read.patchingFileLimit = TFUtils::LoadInt(global, "patching_file_limit", 10);
    if (const Value* shows = global.Find("debugDisplayControllers")) read.displaysControllers = shows->Bool();
    read.saveMasks = OptionalList<std::string>(global, "save_masks");
    read.swizzleMap = OptionalList<int>(global, "save_mask_bits");
    read.persistentAssets = Files::PersistentFolder() + "/Contents";
    s_settings = std::move(read);
    InitSslPinning(); // before the first request
}

const std::string& SQSettings::SERVER_URL() { return s_settings.server; }
const std::string& SQSettings::DEV_SERVER_URL() { return s_settings.devServer; }
const std::string& SQSettings::LOCAL_BATTLE_URL() { return s_settings.localBattle; }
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
const std::string& SQSettings::BundleIdentifier() { return Device::Facts().package; }
const std::string& SQSettings::FILE_DECRYPT_KEY() { return s_settings.fileMask; }
const List<std::string>& SQSettings::SAVE_MASKS() { return s_settings.saveMasks; }
const List<int>& SQSettings::SWIZZLE_BYTEMAP() { return s_settings.swizzleMap; }

void SQSettings::SetServerUrl(const std::string& url)
{
    s_settings.domain = DomainOf(url);
    s_settings.server = url;
}

void SQSettings::SetLobbyURL(std::string url) { s_settings.lobby = std::move(url); }
void SQSettings::SetFFServerURL(std::string url) { s_settings.feudServer = std::move(url); }

void SQSettings::DebugOverrideServerUrl(const std::string& url)
{
    const std::string old = s_settings.server;
    SetServerUrl(url);
    for (std::string* address : {&s_settings.cdn, &s_settings.version})
        if (address->starts_with(old)) *address = ReplaceAll(*address, old, url);
}
