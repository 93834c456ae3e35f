// The zips of tables and texts: whether they are up to date, and how new ones arrive.

#include "app/assets/ZQXWWWManager.h"
#include "app/startup/SpindleLoadingUtils.h"
#include "app/startup/SpindleSessionManager.h"
#include "app/startup/StartUpPopups.h"
#include "core/Language.h"
#include "core/ZQXLocalization.h"
#include "data/SCSUserAttributes.h"
#include "engine/core/Format.h"
#include "engine/core/Log.h"
#include "engine/core/readers/Zip.h"
#include "engine/net/FileDownload.h"
#include "engine/system/Files.h"
#include "net/SpindleNetworkManager.h"

using Reply = SpindleSessionManager::Reply;

static constexpr int kNewVersion = 200, kNotModified = 304; // statuses of a check

static std::string ZipOf(GameDataType type)
{
    return type == GameDataType::Blueprints ? SpindleLoadingUtils::BlueprintsCachePath() : SpindleLoadingUtils::LocalizationCachePath();
}

static std::string TagPath(const std::string& zipPath) { return zipPath.substr(0, zipPath.rfind('.')) + ".etag"; }

std::optional<std::string> SpindleSessionManager::ReadAssetETag(const std::string& zipPath)
{
    return SpindleLoadingUtils::ReadTagFile(TagPath(zipPath));
}
void SpindleSessionManager::SaveAssetETag(const std::string& zipPath, const std::string& tag) { Files::Write(TagPath(zipPath), tag); }

// ---- Is there something new?

Reply SpindleSessionManager::CheckGameData(GameDataType type, StatusCallback callback)
{
    const std::string texts = "localization_" + NameOf(Language::GetDeviceLanguageCache()) + "_FB";
    return CheckZip(ZipOf(type), type == GameDataType::Blueprints ? "Default" : texts, type, std::move(callback));
}

Reply SpindleSessionManager::CheckBlueprintVariants(std::string variantId, StatusCallback callback)
{
    return CheckZip(SpindleLoadingUtils::BlueprintsCachePath(variantId), variantId, GameDataType::Blueprints, std::move(callback));
}

// Tables and texts belong together: where one of them is missing, both come anew.
static bool IsComplete(const std::string& zip)
{
    const std::string tables = ZipOf(GameDataType::Blueprints), texts = ZipOf(GameDataType::Localization);
    return zip == tables || zip == texts ? Files::Exists(tables) && Files::Exists(texts) : Files::Exists(zip);
}

Reply SpindleSessionManager::CheckZip(std::string zip, std::string family, GameDataType type, StatusCallback callback)
{
    const bool hasZip = Files::Exists(zip);
    WebRequest::Fields headers;
    if (const auto tag = ReadAssetETag(zip)) headers.emplace_back("if-none-match", IsComplete(zip) ? *tag : "Reload");
    headers.emplace_back("if-match", family); // by this the server tells which zip is meant
    const Ptr<SpindleResponseData> reply = co_await SpindleNetworkManager::Instance()->SendRequest(
        SpindleLoadingUtils::GetBluePrintsURL(), SpindleNetworkManager::Method::Post, ValueMap(), headers);
    ThrowIfRefused(reply->StatusCode);
    if (reply->StatusCode == kNotModified && !hasZip) throw std::runtime_error("the server confirms a zip that is not there");
    if (reply->StatusCode != kNewVersion) {
        if (reply->StatusCode != kNotModified) m_announced[int(type)] = {};
        co_return reply;
    }

    const std::string tag = reply->GetFirstHeaderValue("etag"), isForced = reply->GetFirstHeaderValue("is_force_refresh");
    if (tag.empty() || (callback && isForced.empty())) throw std::runtime_error("the server names no version of the " + NameOf(type));
    const bool canWait = isForced == "False" && callback == StatusCallback(Bind(this, &SpindleSessionManager::OnGetVerify));
    callback(reply->Data, canWait ? kNotModified : kNewVersion);
    m_announced[int(type)] = {reply->Data, tag};
    co_return reply;
}

void SpindleSessionManager::OnGetVerify(const std::string&, int status)
{
    if (status == kNewVersion && SpindleLoadingUtils::IsLocalBluePrintExist()) isUpdatedBluePrint = false;
}

// ---- Fetching it

// Shows in the session while it runs, and is aborted when nobody waits for it any more.
class SpindleSessionManager::RunningDownload {
public:
    RunningDownload(Ptr<FileDownload>& place, Ptr<FileDownload> download) : m_place(place) { m_place = std::move(download); }
    RunningDownload(const RunningDownload&) = delete;
    ~RunningDownload()
    {
        const Ptr<FileDownload> download = std::exchange(m_place, nullptr);
        if (download && !download->IsDone()) download->Abort();
    }

private:
    Ptr<FileDownload>& m_place;
};

static float s_reached[2]; // the part that earlier attempts have brought, which the next one learns only from its reply

// The old zip stays until the new one is whole. An interrupted download goes on by itself for as long as that gets it further.
Routine SpindleSessionManager::DownloadZip(GameDataType type, std::string zip, Announced source)
{
    if (!source.url.starts_with("http://") && !source.url.starts_with("https://"))
        throw std::runtime_error("the server names no address for the " + NameOf(type));

    s_reached[int(type)] = 0;
    for (uint64_t furthest = 0;;) {
        const Ptr<FileDownload> download = New<FileDownload>(source.url, zip, source.tag);
        download->SetCheck(ZipArchive::IsWhole);
        const RunningDownload running(m_downloads[int(type)], download);
        const Ptr<ZQXWWWManager::WWWInfo> watched = ZQXWWWManager::Instance()->RegisterWWW(download);
        co_await ZQXWWWManager::WaitForWWWCoroutine(watched);
        if (watched->HasAnswer()) break;

        s_reached[int(type)] = download->Progress();
        if (download->IsDiskFull()) throw DiskFull(watched->Error());
        if (download->FileErrorCode()) throw FileError(watched->Error());
        if (download->BytesOnDisk() > furthest) furthest = download->BytesOnDisk();
        else if (download->Status() == 0) throw NoReply(watched->Error(), true);
        else throw std::runtime_error(watched->Error());
    }
    SpindleLoadingUtils::CloseZips();
}

Routine SpindleSessionManager::DownloadGameData(GameDataType type)
{
    const Announced source = m_announced[int(type)];
    co_await DownloadZip(type, ZipOf(type), source);
    SaveAssetETag(ZipOf(type), source.tag);
}

Routine SpindleSessionManager::DownloadBlueprintVariants()
{
    const Announced source = m_announced[int(GameDataType::Blueprints)];
    const std::string variant = SCSUserAttributes->GetBlueprintVariantId(), zip = SpindleLoadingUtils::BlueprintsCachePath(variant);
    co_await DownloadZip(GameDataType::Blueprints, zip, source);
    if (!variant.empty()) SpindleLoadingUtils::RegisterVariant(variant);
    SaveAssetETag(zip, source.tag);
}

Routine SpindleSessionManager::IEDownloadGameData(GameDataType type, Callback<bool> done)
{
    bool isThere = false;
    try {
        co_await DownloadGameData(type);
        isThere = true;
    } catch (const std::exception& error) {
        LogWarning(error.what());
    }
    done(isThere);
}

// The bar is that of the tables, which are the larger file, or else that of the texts. A start that only waits has none.
bool SpindleSessionManager::GetDownloadProgress(std::string& message, float& progress) const
{
    const int shown = int(m_downloads[int(GameDataType::Blueprints)] ? GameDataType::Blueprints : GameDataType::Localization);
    const Ptr<FileDownload> download = m_downloads[shown];
    if (!download) {
        message = ZQXLocalization::Get("!!R36_LOADING");
        return true;
    }
    message = ZQXLocalization::Get("!!DOWNLOADING") + Format(" ({0:0.0} MB)", double(download->BytesOnDisk()) / (1 << 20));
    progress = download->Status() == 0 ? s_reached[shown] : download->Progress();
    return true;
}
