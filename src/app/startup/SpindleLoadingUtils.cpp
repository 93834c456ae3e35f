#include "app/startup/SpindleLoadingUtils.h"

#include "app/assets/ZQXAssetBundleManager.h"
#include "core/TFUtils.h"
#include "core/ZQXAndroidPlugin.h"
#include "engine/core/Json.h"
#include "engine/core/Text.h"
#include "engine/core/readers/FlexBuffers.h"
#include "engine/core/readers/Zip.h"
#include "engine/system/Files.h"
#include "net/SQSettings.h"
#include "sdk/NativeInfo.h"
#include "sdk/NorvanePlatform.h"

std::string SpindleLoadingUtils::GetContentFolder() { return Files::PersistentFolder() + "/Contents"; }
std::string SpindleLoadingUtils::GetLocalizationZipPath() { return GetContentFolder() + "/localization.zip"; }
std::string SpindleLoadingUtils::GetBlueprintsZipPath(const std::string& variantId)
{
    // The id comes from the server.
    return Files::Join(GetContentFolder(), variantId.empty() ? "blueprints.zip" : "blueprints@" + variantId + ".zip");
}

bool SpindleLoadingUtils::IsLocalBluePrintExist(const std::string& variantId) { return Files::Exists(GetBlueprintsZipPath(variantId)); }
bool SpindleLoadingUtils::IsLocalLocalizationExist() { return Files::Exists(GetLocalizationZipPath()); }
std::string SpindleLoadingUtils::GetBlueprintChangelist() { return GetStringFromZip(GetBlueprintsZipPath(), "blueprints/changelist.txt"); }

std::string SpindleLoadingUtils::GetStringFromZip(const std::string& zipPath, const std::string& entry, const std::string& password)
{
    const Ptr<ZipArchive> zip = ZipArchive::Open(zipPath, password);
    return zip ? zip->Read(entry).value_or("") : "";
}
std::string SpindleLoadingUtils::GetStringFromZipBuffer(std::string bytes, const std::string& entry, const std::string& password)
{
    const Ptr<ZipArchive> zip = ZipArchive::FromBytes(std::move(bytes), password);
    return zip ? zip->Read(entry).value_or("") : "";
}

// ---- Addresses

static std::string OnServer(std::string_view path) { return SQSettings::SERVER_URL() + std::string(path); }
std::string SpindleLoadingUtils::GetPreAuthURL() { return OnServer("account/preAuth/"); }
std::string SpindleLoadingUtils::GetLoginURL() { return OnServer("account/gcAuth/"); }
std::string SpindleLoadingUtils::GetSetTrustDeviceURL() { return OnServer("account/auth_with_trusted_device/"); }
std::string SpindleLoadingUtils::GetCloneAuthURL() { return OnServer("account/cloneAuth/"); }
std::string SpindleLoadingUtils::GetUserDataURL() { return OnServer("lk_userdata/get_user_data_r43/"); }
std::string SpindleLoadingUtils::GetGameDataURL(const std::string& playerId) { return OnServer("/ic_multiplayer/multiplayer_game/" + playerId + "/"); }
std::string SpindleLoadingUtils::GetSetDeviceTokenURL() { return OnServer("account/set_device_token/"); }
std::string SpindleLoadingUtils::GetRequestDeleteAppleAccountURL() { return OnServer("account/request_delete_apple_account/"); }
std::string SpindleLoadingUtils::GetBluePrintsURL() { return OnServer("ic_blueprint/get_blueprints_zip_url/"); }
std::string SpindleLoadingUtils::GetServerSettingsURL() { return OnServer("ic_multiplayer/settings/"); }
std::string SpindleLoadingUtils::GetCheckGameVersionURL() { return SQSettings::VERSION_URL(); }
std::string SpindleLoadingUtils::GetODLS3URL() { return SQSettings::ODL_VERSION_URL(); }

// ---- This client

const std::string& SpindleLoadingUtils::clientNativeVersion()
{
    static const std::string version = NativeInfo::GetAppVersion();
    return version;
}

// The last folder of the address from which the content comes.
const std::string& SpindleLoadingUtils::clientBuildVersion()
{
    static const std::string version = [] {
        std::string url = TFUtils::LoadString(Json::Parse(TFUtils::GetJsonFileContent("asset_bundle_settings.json")), "asset_bundle_url");
        if (!url.starts_with("http://") || !url.ends_with("/")) return std::string();
        url.pop_back();
        return url.substr(url.rfind('/') + 1);
    }();
    return version;
}

std::string SpindleLoadingUtils::GetClientVersionString()
{
    const std::string name = ZQXAndroidPlugin::GetManifestVersionName();
    return name.empty() ? clientNativeVersion() : name;
}

static List<int> VersionNumbers(const std::string& text)
{
    List<int> numbers;
    for (const std::string& part : Split(text, '.')) numbers.Add(Value(part).To<int>());
    numbers.resize(4);
    return numbers;
}
bool SpindleLoadingUtils::HasNewVersion(const std::string& serverVersion) { return VersionNumbers(serverVersion) > VersionNumbers(GetClientVersionString()); }

std::optional<std::string> SpindleLoadingUtils::GetAdId()
{
    const std::string& id = NorvanePlatform::GooglePlayAdId;
    return id == "none" ? std::nullopt : std::optional(id);
}

// ---- The tag of the last reply

static std::mutex s_tagLock;
static std::string TagFile() { return SpindleLoadingUtils::GetContentFolder() + "/eTagFile"; }

std::optional<std::string> SpindleLoadingUtils::ReadETag()
{
    std::lock_guard hold(s_tagLock);
    std::string tag;
    return Files::TryRead(TagFile(), tag) ? std::optional(tag) : std::nullopt;
}
void SpindleLoadingUtils::SaveETag(const std::string& tag)
{
    if (ZQXAssetBundleManager::IsDiskSpaceFull()) return;
    std::lock_guard hold(s_tagLock);
    Files::Write(TagFile(), tag);
}

// ---- Replies

ValueList SpindleLoadingUtils::GetResponseData(const std::string& flexBuffers)
{
    const Value reply = ReadFlexBuffers(flexBuffers);
    const Value& message = reply["data"][0];
    ValueList values;
    for (int i = 2; i < message.Count(); i++) values.Add(message[i]); // after type and error
    return values;
}
