#include "app/startup/SpindleLoadingUtils.h"

#include "app/assets/ZQXAssetBundleManager.h"
#include "app/startup/StartUpPopups.h"
#include "app/startup/StartUpReports.h"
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
#include "sdk/core/NativeInfo.h"
#include "sdk/NorvanePlatform.h"

// ---- The content folder

std::string SpindleLoadingUtils::GetPersistentAssetPath() { return TFUtils::GetPersistentAssetsPath(); }

std::string SpindleLoadingUtils::GetLocalGamePath()
{
    Files::MakeFolder(GetPersistentAssetPath());
    return GetPersistentAssetPath() + "/";
}

std::string SpindleLoadingUtils::GetEtagFilePath(const std::string& name) { return GetLocalGamePath() + name; }

std::string SpindleLoadingUtils::BlueprintAssetName(const std::string& variantId)
{
    return variantId.empty() ? "blueprints.zip" : "blueprints@" + variantId + ".zip";
}

// The id comes from the server; Join refuses one that would lead out of the folder.
std::string SpindleLoadingUtils::BlueprintsCachePath(const std::string& variantId)
{
    return Files::Join(GetPersistentAssetPath(), BlueprintAssetName(variantId));
}

std::string SpindleLoadingUtils::LocalizationCachePath() { return GetPersistentAssetPath() + "/localization.zip"; }
bool SpindleLoadingUtils::IsLocalBluePrintExist(const std::string& variantId) { return Files::Exists(BlueprintsCachePath(variantId)); }
bool SpindleLoadingUtils::IsLocalLocalizationExist() { return Files::Exists(LocalizationCachePath()); }

// ---- Texts in zips

// These texts are ASCII: every other byte reads as "?".
static std::optional<std::string> ReadText(const Ptr<ZipArchive>& zip, const std::string& entry)
{
    std::optional<std::string> text = zip ? zip->Read(entry) : std::nullopt;
    if (text) std::ranges::replace_if(*text, [](unsigned char byte) { return byte > 127; }, '?');
    return text;
}

std::string SpindleLoadingUtils::GetStringFromZip(const std::string& zipPath, const std::string& entry, const std::string& password)
{
    const Ptr<ZipArchive> zip = ZipArchive::Open(zipPath, password);
    if (const std::optional<std::string> text = ReadText(zip, entry)) return *text;
    LKAnalyticsManager::ReportStartupTime(ZipFailureLabel(zipPath, zip ? kUnreadableEntry : kUnreadableZip));
    return "";
}

std::string SpindleLoadingUtils::ZipFailureLabel(const std::string& path, int failure)
{
    return "JSON ZIP ERROR 1 : " + path + ":result: " + std::to_string(failure);
}

std::string SpindleLoadingUtils::GetStringFromZipBuffer(std::string bytes, const std::string& entry, const std::string& password)
{
    return ReadText(ZipArchive::FromBytes(std::move(bytes), password), entry).value_or("");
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
std::string SpindleLoadingUtils::GetPreAuthURL() { return OnServer(PRE_AUTH_URL); }
std::string SpindleLoadingUtils::GetLoginURL() { return OnServer(GC_LOGIN_URL); }
std::string SpindleLoadingUtils::GetSetTrustDeviceURL() { return OnServer(GC_AUTH_WITH_TRUST_DEVICE_URL); }
std::string SpindleLoadingUtils::GetCloneAuthURL() { return OnServer(CLONE_AUTH_URL); }
std::string SpindleLoadingUtils::GetUserDataURL() { return OnServer(GET_ALL_USER_DATA_URL); }
std::string SpindleLoadingUtils::GetGameDataURL(const std::string& playerId)
{
    return OnServer("/ic_multiplayer/multiplayer_game/" + EncodeUrlPart(playerId) + "/");
}
std::string SpindleLoadingUtils::GetSetDeviceTokenURL() { return OnServer(SET_DEVICE_TOKEN_URL); }
std::string SpindleLoadingUtils::GetRequestDeleteAppleAccountURL() { return OnServer(REQUEST_DELETE_APPLE_ACCOUNT); }
std::string SpindleLoadingUtils::GetBluePrintsURL() { return OnServer("ic_blueprint/get_blueprints_zip_url/"); }
std::string SpindleLoadingUtils::GetServerSettingsURL() { return OnServer(SQSettings::GET_SERVER_SETTINGS); }
std::string SpindleLoadingUtils::GetCheckGameVersionURL() { return SQSettings::VERSION_URL(); }
std::string SpindleLoadingUtils::GetODLS3URL() { return SQSettings::ODL_VERSION_URL(); }

// ---- This client

const std::string& SpindleLoadingUtils::clientNativeVersion()
{
    static const std::string version = NativeInfo::GetAppVersion();
    return version;
}

const std::string& SpindleLoadingUtils::clientBuildVersion()
{
    static const std::string version = GetClientBuildNumber();
    return version;
}

std::string SpindleLoadingUtils::GetClientBuildNumber()
{
    const Value settings = Json::Parse(TFUtils::GetJsonFileContent("asset_bundle_settings.json"));
    std::string url = TFUtils::LoadString(settings, "asset_bundle_url");
    if (!url.starts_with("http://") || !url.ends_with("/")) return "";
    url.pop_back();
    return url.substr(url.rfind('/') + 1);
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
    const std::string id = NorvanePlatform::GooglePlayAdId();
    return id.empty() || id == "none" ? std::nullopt : std::optional(id);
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

// ---- ETags

std::optional<std::string> SpindleLoadingUtils::ReadTagFile(const std::string& path)
{
    static constexpr size_t kLongestTag = 256;
    std::string tag;
    if (!Files::TryRead(path, tag)) return std::nullopt;
    // The tag goes into a header, and a request with a broken header would fail at every start.
    const bool isPrintable = std::ranges::all_of(tag, [](char character) { return character >= ' ' && character <= '~'; });
    return isPrintable && !tag.empty() && tag.size() <= kLongestTag ? tag : kUnknownETag;
}

// The file is replaced as a whole, so readers and writers need no lock. Reading does not make the folder: requests must also go
// out where it cannot be made.
std::optional<std::string> SpindleLoadingUtils::ReadETag() { return ReadTagFile(Files::Join(GetPersistentAssetPath(), eTagFile)); }

void SpindleLoadingUtils::SaveETag(const std::string& tag)
{
    if (ZQXAssetBundleManager::IsDiskSpaceFull()) return;
    try {
        Files::Write(GetEtagFilePath(eTagFile), tag);
    } catch (const FileError&) { // the reply that brought the tag is still good
    }
}

// ---- Replies

Value SpindleLoadingUtils::DataOf(const Value& reply)
{
    const Value* data = reply.IsMap() ? reply.Find("data") : nullptr;
    return data && data->IsMap() ? *data : Value();
}

ValueMap SpindleLoadingUtils::FlexToDict(std::string_view flexBuffers) { return ReadFlexBuffers(flexBuffers).Map(); }
ValueList SpindleLoadingUtils::FlexToList(std::string_view flexBuffers) { return ReadFlexBuffers(flexBuffers).List(); }

static ValueList PayloadOf(const Value& message)
{
    ValueList values;
    for (int i = 2; i < message.Count(); i++) values.Add(message[i]); // after type and error
    return values;
}

ValueList SpindleLoadingUtils::GetResponseData(const std::string& flexBuffers)
{
    const Value reply = FlexToDict(flexBuffers);
    return PayloadOf(reply["data"][0]);
}

ValueList SpindleLoadingUtils::GetResponseDataFromJson(const std::string& json)
{
    const Value reply = Json::Parse(json);
    const Value* messages = reply.Find("data");
    return messages && messages->Count() > 0 ? PayloadOf((*messages)[0]) : ValueList();
}
