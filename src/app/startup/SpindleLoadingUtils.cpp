#include "app/startup/SpindleLoadingUtils.h"

#include "analytics/LKAnalyticsManager.h"
#include "app/assets/ZQXAssetBundleManager.h"
#include "app/startup/StartUpPopups.h"
#include "core/TFUtils.h"
#include "core/ZQXAndroidPlugin.h"
#include "engine/core/Json.h"
#include "engine/core/Numbers.h"
#include "engine/core/readers/FlexBuffers.h"
#include "engine/core/readers/Zip.h"
#include "engine/core/Text.h"
#include "engine/net/WebRequest.h"
#include "engine/system/Files.h"
#include "engine/system/Preferences.h"
#include "net/SQSettings.h"
#include "sdk/NativeInfo.h"
#include "sdk/NorvanePlatform.h"

std::string SpindleLoadingUtils::GetPersistentAssetPath() { return Files::PersistentFolder() + "/Contents"; }
std::string SpindleLoadingUtils::LocalizationCachePath() { return GetPersistentAssetPath() + "/localization.zip"; }
std::string SpindleLoadingUtils::BlueprintsCachePath(const std::string& variantId)
{
    // The id comes from the server.
    return Files::Join(GetPersistentAssetPath(), variantId.empty() ? "blueprints.zip" : "blueprints@" + variantId + ".zip");
}

bool SpindleLoadingUtils::IsLocalBluePrintExist(const std::string& variantId) { return Files::Exists(BlueprintsCachePath(variantId)); }
bool SpindleLoadingUtils::IsLocalLocalizationExist() { return Files::Exists(LocalizationCachePath()); }
std::string SpindleLoadingUtils::GetBlueprintChangelist() { return GetStringFromZip(BlueprintsCachePath(), "blueprints/changelist.txt"); }

std::string SpindleLoadingUtils::GetStringFromZip(const std::string& zipPath, const std::string& entry, const std::string& password)
{
    const Ptr<ZipArchive> zip = ZipArchive::Open(zipPath, password);
    const std::optional<std::string> text = zip ? zip->Read(entry) : std::nullopt;
    if (!text) LKAnalyticsManager::ReportStartupTime("JSON ZIP ERROR 1 : " + zipPath + ":result: " + (zip ? "-2" : "-1")); // entry, or zip
    return text.value_or("");
}
std::string SpindleLoadingUtils::GetStringFromZipBuffer(std::string bytes, const std::string& entry, const std::string& password)
{
    const Ptr<ZipArchive> zip = ZipArchive::FromBytes(std::move(bytes), password);
    return zip ? zip->Read(entry).value_or("") : "";
}

// ---- Variants of the tables

void SpindleLoadingUtils::RestoreVariantLookup()
{
    BlueprintsVariantLookup.clear();
    const Value saved = Json::Parse(Preferences::GetText(BLUEPRINT_VARIANTS_LOOKUP));
    if (!saved.IsMap()) return;
    for (const auto& [entry, variant] : saved.Map())
        if (variant.IsText()) BlueprintsVariantLookup.Set(entry, variant.Text());
}

void SpindleLoadingUtils::ChangeVariant(const std::string& variantId)
{
    BlueprintsVariantLookup.clear();
    Preferences::Delete(BLUEPRINT_VARIANTS_LOOKUP);
    if (variantId.empty()) Preferences::Delete(BLUEPRINT_LAST_VARIANTS);
    else Preferences::SetText(BLUEPRINT_LAST_VARIANTS, variantId);
    TFUtils::SavePlayerPrefs();
}

void SpindleLoadingUtils::RegisterVariant(const std::string& variantId)
{
    // An earlier zip of this variant may have had entries that this one lacks.
    ValueMap lookup;
    for (const auto& [entry, owner] : BlueprintsVariantLookup)
        if (owner != variantId) lookup.Set(entry, owner);
    if (const Ptr<ZipArchive> zip = ZipArchive::Open(BlueprintsCachePath(variantId))) {
        for (const std::string& entry : zip->Names()) lookup.Set(entry, variantId);
    } else {
        NorvanePlatform::ReportException("the tables of " + variantId + " cannot be listed");
        Files::Delete(BlueprintsCachePath(variantId)); // the next start fetches them
    }
    Preferences::SetText(BLUEPRINT_VARIANTS_LOOKUP, Json::Write(lookup));
    TFUtils::SavePlayerPrefs();
    RestoreVariantLookup();
}

// ---- Addresses

static std::string OnServer(std::string_view path) { return SQSettings::SERVER_URL() + std::string(path); }
std::string SpindleLoadingUtils::GetPreAuthURL() { return OnServer("account/preAuth/"); }
std::string SpindleLoadingUtils::GetLoginURL() { return OnServer("account/gcAuth/"); }
std::string SpindleLoadingUtils::GetSetTrustDeviceURL() { return OnServer("account/auth_with_trusted_device/"); }
std::string SpindleLoadingUtils::GetCloneAuthURL() { return OnServer("account/cloneAuth/"); }
std::string SpindleLoadingUtils::GetUserDataURL() { return OnServer("lk_userdata/get_user_data_r43/"); }
std::string SpindleLoadingUtils::GetGameDataURL(const std::string& playerId)
{
    return OnServer("/ic_multiplayer/multiplayer_game/" + EncodeUrlPart(playerId) + "/");
}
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

SpindleLoadingUtils::Version SpindleLoadingUtils::ParseVersion(const std::string& text)
{
    const List<std::string> parts = Split(text, '.');
    Version version{};
    bool isVersion = parts.size() >= 2 && parts.size() <= version.size();
    for (size_t i = 0; isVersion && i < parts.size(); i++) isVersion = TryParseNumber(parts[i], version[i]) && version[i] >= 0;
    if (!isVersion) throw FormatError("\"" + text + "\" is no version");
    return version;
}

std::optional<std::string> SpindleLoadingUtils::GetAdId()
{
    const std::string& id = NorvanePlatform::GooglePlayAdId;
    return id == "none" ? std::nullopt : std::optional(id);
}

// ---- Settings

void SpindleLoadingUtils::CheckSettingsFiles()
{
    struct File {
        std::string name;
        List<const char*> addresses; // without which no start can work
    };
    const File files[] = {{"server_settings.json", {"server_url", "version_file_url", "odl_version_url"}},
        {"asset_bundle_settings.json", {"asset_bundle_url"}}, {"global_settings.json", {}}};
    for (const File& file : files) {
        std::string text;
        if (!Files::TryRead(Files::Packaged(file.name), text)) throw SettingsError(file.name + " is missing");
        const Value settings = Json::Parse(text);
        if (!settings.IsMap()) throw SettingsError(file.name + " is no JSON object");
        for (const char* key : file.addresses)
            if (HostOfUrl(TFUtils::TryLoadString(settings, key, true).value_or("")).empty())
                throw SettingsError(file.name + ": \"" + key + "\" is no address");
    }
}

std::string SpindleLoadingUtils::GetGlobalSetting(std::string_view key)
{
    return TFUtils::LoadString(Json::Parse(TFUtils::GetJsonFileContent("global_settings.json")), key, "");
}

// ---- Tags of what has been fetched

std::optional<std::string> SpindleLoadingUtils::ReadTagFile(const std::string& path)
{
    static constexpr size_t kLongestTag = 256;
    std::string tag;
    if (!Files::TryRead(path, tag)) return std::nullopt;
    // It goes into a header, and a request with a broken one would be refused at every start.
    const bool isPrintable = std::ranges::all_of(tag, [](char character) { return character >= ' ' && character <= '~'; });
    return isPrintable && !tag.empty() && tag.size() <= kLongestTag ? tag : "Reload";
}

// Files are replaced as a whole, so readers and writers need no lock.
static std::string TagFile() { return SpindleLoadingUtils::GetPersistentAssetPath() + "/eTagFile"; }

std::optional<std::string> SpindleLoadingUtils::ReadETag() { return ReadTagFile(TagFile()); }

void SpindleLoadingUtils::SaveETag(const std::string& tag)
{
    if (ZQXAssetBundleManager::IsDiskSpaceFull()) return;
    try {
        Files::Write(TagFile(), tag);
    } catch (const FileError&) { // no reason to lose the reply that brought it
    }
}

// ---- Replies

Value SpindleLoadingUtils::DataOf(const Value& reply)
{
    const Value* data = reply.IsMap() ? reply.Find("data") : nullptr;
    return data && data->IsMap() ? *data : Value();
}

static ValueList PayloadOf(const Value& message)
{
    ValueList values;
    for (int i = 2; i < message.Count(); i++) values.Add(message[i]); // after type and error
    return values;
}

ValueList SpindleLoadingUtils::GetResponseData(const std::string& flexBuffers)
{
    return PayloadOf(ReadFlexBuffers(flexBuffers)["data"][0]);
}

ValueList SpindleLoadingUtils::GetResponseDataFromJson(const std::string& json)
{
    const Value reply = Json::Parse(json);
    const Value* messages = reply.Find("data");
    return messages && messages->Count() > 0 ? PayloadOf((*messages)[0]) : ValueList();
}
