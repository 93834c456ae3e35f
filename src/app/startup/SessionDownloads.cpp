// The zips of tables and texts: asking whether they are up to date, and storing new ones.

#include "app/profile/SCSUserAttributes.h"
#include "app/startup/SpindleLoadingUtils.h"
#include "app/startup/SpindleSessionManager.h"
#include "app/startup/StartUpPopups.h"
#include "app/startup/ZipDownload.h"
#include "core/Language.h"
#include "core/ZQXLocalization.h"
#include "engine/core/Log.h"
#include "engine/core/readers/Zip.h"
#include "engine/system/Files.h"
#include "net/SpindleNetworkManager.h"
#include "ui/text/Fraction.h"

using Reply = SpindleSessionManager::Reply;

// The statuses with which the server answers a check.
static constexpr int kNewVersion = 200;
static constexpr int kNotModified = 304;

static std::string ZipPathOf(GameDataType type, const std::string& variantId = {})
{
    if (type == GameDataType::Localization) return SpindleLoadingUtils::LocalizationCachePath();
    return SpindleLoadingUtils::BlueprintsCachePath(variantId);
}

// ---- The ETag beside each zip

std::string SpindleSessionManager::getAssetTagFileName(const std::string& zipPath)
{
    return zipPath.substr(0, zipPath.rfind('.')) + ".etag";
}

std::optional<std::string> SpindleSessionManager::ReadAssetETag(const std::string& zipPath)
{
    return SpindleLoadingUtils::ReadTagFile(getAssetTagFileName(zipPath));
}

void SpindleSessionManager::SaveAssetETag(const std::string& zipPath, const std::string& tag)
{
    Files::Write(getAssetTagFileName(zipPath), tag);
}

// ---- Checks

Reply SpindleSessionManager::CheckGameData(GameDataType type, StatusCallback callback) { return CheckZip(type, "", std::move(callback)); }

Reply SpindleSessionManager::CheckBlueprintVariants(std::string variantId, StatusCallback callback)
{
    return CheckZip(GameDataType::Blueprints, std::move(variantId), std::move(callback));
}

// The name by which the server knows a zip.
static std::string ContentName(GameDataType type, const std::string& variantId)
{
    if (type == GameDataType::Localization) return "localization_" + NameOf(Language::GetDeviceLanguageCache()) + "_FB";
    return variantId.empty() ? "Default" : variantId;
}

// The common tables and the texts belong together: if one of the two zips is missing, both are downloaded again.
static bool IsOnDevice(const std::string& variantId)
{
    // No load fails over a variant's zip that does not open: the common tables are read in its place. So it is noticed here.
    if (!variantId.empty()) return bool(ZipArchive::Open(SpindleLoadingUtils::BlueprintsCachePath(variantId)));
    return SpindleLoadingUtils::IsLocalBluePrintExist() && SpindleLoadingUtils::IsLocalLocalizationExist();
}

Reply SpindleSessionManager::CheckZip(GameDataType type, std::string variantId, StatusCallback callback)
{
    const std::string zip = ZipPathOf(type, variantId);
    const bool hasZip = Files::Exists(zip);
    const std::string url =
        type == GameDataType::Blueprints ? SpindleLoadingUtils::GetBluePrintsURL() : SpindleLoadingUtils::GetLocalizationURL();
    WebRequest::Fields headers;
    if (const auto tag = ReadAssetETag(zip))
        headers.emplace_back("if-none-match", IsOnDevice(variantId) ? *tag : SpindleLoadingUtils::kUnknownETag);
    headers.emplace_back("if-match", ContentName(type, variantId));

    const Ptr<SpindleResponseData> reply =
        co_await SpindleNetworkManager::Instance()->SendRequest(url, SpindleNetworkManager::Method::Post, ValueMap(), headers);
    ThrowIfRefused(reply->StatusCode);
    if (reply->StatusCode == kNewVersion) NoteOfferedZip(type, *reply, callback);
    else if (reply->StatusCode != kNotModified) OfferedZip(type) = nullptr;
    else if (!hasZip) throw std::runtime_error("the server confirms a zip that is not on the device");
    co_return reply;
}

void SpindleSessionManager::NoteOfferedZip(GameDataType type, const SpindleResponseData& reply, const StatusCallback& callback)
{
    const std::string tag = reply.GetFirstHeaderValue("etag");
    if (tag.empty()) throw std::runtime_error("the server offers " + NameOf(type) + " without an ETag");
    if (callback) {
        const std::string isForced = reply.GetFirstHeaderValue("is_force_refresh");
        if (isForced.empty()) throw std::runtime_error("the server does not say whether the update is forced");
        // During play, an update that is not forced waits for the next start.
        const bool isVerification = callback == StatusCallback(Bind(this, &SpindleSessionManager::OnGetVerify));
        callback(reply.Data, isVerification && isForced == "False" ? kNotModified : kNewVersion);
    }
    OfferedZip(type) = New<ZipDownload>(reply.Data, tag);
}

void SpindleSessionManager::OnGetVerify(const std::string&, int status)
{
    if (status == kNewVersion && SpindleLoadingUtils::IsLocalBluePrintExist()) isUpdatedBluePrint = false;
}

// ---- Downloads

static void UseNewZip(const std::string& variantId)
{
    SpindleLoadingUtils::CloseZips();
    if (!variantId.empty()) SpindleLoadingUtils::RegisterVariant(variantId);
}

Routine SpindleSessionManager::DownloadGameData(GameDataType type) { return DownloadZip(type, ""); }

Routine SpindleSessionManager::DownloadBlueprintVariants()
{
    return DownloadZip(GameDataType::Blueprints, SCSUserAttributes->GetBlueprintVariantId());
}

Routine SpindleSessionManager::DownloadZip(GameDataType type, std::string variantId)
{
    const Ptr<ZipDownload> download = OfferedZip(type);
    if (!download) throw std::runtime_error("the server has offered no " + NameOf(type));
    const std::string zip = ZipPathOf(type, variantId);
    co_await download->SaveAs(zip);
    UseNewZip(variantId);
    SaveAssetETag(zip, download->GetETag()); // last, so that it never vouches for an older zip
}

Routine SpindleSessionManager::IEDownloadGameData(GameDataType type, Callback<bool> done)
{
    bool succeeded = false;
    try {
        co_await DownloadGameData(type);
        succeeded = true;
    } catch (const std::exception& error) {
        LogWarning(error.what());
    }
    done(succeeded);
}

void SpindleSessionManager::ExtractDataFile(GameDataType type, const std::string& zipBytes, const std::string& variantId)
{
    if (!ZipArchive::FromBytes(zipBytes)) throw FormatError("the new " + NameOf(type) + " are no zip");
    Files::Write(ZipPathOf(type, variantId), zipBytes);
    UseNewZip(variantId);
}

// While both zips are downloading the bar follows the tables, which are the larger file.
bool SpindleSessionManager::GetDownloadProgress(std::string& message, float& progress) const
{
    for (const Ptr<ZipDownload>& download : {m_offeredTables, m_offeredTexts}) {
        if (!download || !download->IsRunning()) continue;
        message = ZQXLocalization::Get("!!DOWNLOADING") + " (" + Fraction(download->GetMegabytes(), "0.0") + " MB)";
        progress = download->GetProgress();
        return true;
    }
    message = ZQXLocalization::Get("!!R36_LOADING");
    return true;
}
