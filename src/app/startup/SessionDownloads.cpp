// The zips of tables and texts: whether they are up to date, and how new ones arrive.

#include "app/startup/SpindleLoadingUtils.h"
#include "app/startup/SpindleSessionManager.h"
#include "core/Language.h"
#include "data/SCSUserAttributes.h"
#include "engine/core/Json.h"
#include "engine/core/readers/Zip.h"
#include "engine/net/WebRequest.h"
#include "engine/system/Clock.h"
#include "engine/system/Files.h"
#include "engine/system/Preferences.h"
#include "net/SpindleNetworkManager.h"

static constexpr double kLongestSilence = 30; // s without a byte

using Reply = SpindleSessionManager::Reply;

static std::string TagPath(const std::string& zipPath) { return zipPath.substr(0, zipPath.rfind('.')) + ".etag"; }

std::optional<std::string> SpindleSessionManager::ReadAssetETag(const std::string& zipPath)
{
    std::string tag;
    return Files::TryRead(TagPath(zipPath), tag) ? std::optional(tag) : std::nullopt;
}
void SpindleSessionManager::SaveAssetETag(const std::string& zipPath, const std::string& tag) { Files::Write(TagPath(zipPath), tag); }

Reply SpindleSessionManager::CheckGameData(GameDataType type, StatusCallback callback)
{
    const bool isTables = type == GameDataType::Blueprints;
    return CheckZip(isTables ? SpindleLoadingUtils::GetBlueprintsZipPath() : SpindleLoadingUtils::GetLocalizationZipPath(),
                    isTables ? "Default" : "localization_" + NameOf(Language::GetDeviceLanguageCache()) + "_FB", type, std::move(callback));
}
Reply SpindleSessionManager::CheckBlueprintVariants(std::string variantId, StatusCallback callback)
{
    return CheckZip(SpindleLoadingUtils::GetBlueprintsZipPath(variantId), variantId, GameDataType::Blueprints, std::move(callback));
}

Reply SpindleSessionManager::CheckZip(std::string zip, std::string family, GameDataType type, StatusCallback callback)
{
    WebRequest::Fields headers;
    const std::string base = SpindleLoadingUtils::GetBlueprintsZipPath(), texts = SpindleLoadingUtils::GetLocalizationZipPath();
    if (const auto tag = ReadAssetETag(zip)) {
        const bool isThere = zip == base || zip == texts ? Files::Exists(base) && Files::Exists(texts) : Files::Exists(zip);
        headers.emplace_back("if-none-match", isThere ? *tag : "Reload");
    }
    headers.emplace_back("if-match", family);
    const Ptr<SpindleResponseData> reply =
        co_await SpindleNetworkManager::Instance()->SendRequest(SpindleLoadingUtils::GetBluePrintsURL(), SpindleNetworkManager::Method::Post, ValueMap(), headers);
    if (reply->StatusCode != 200) {
        if (reply->StatusCode != 304) m_urls[int(type)].clear(); // nothing to download from
        co_return reply;
    }

    const std::string tag = reply->GetFirstHeaderValue("etag");
    if (tag.empty()) throw std::runtime_error("the server names no version of the " + NameOf(type));
    if (callback) callback(reply->Data, reply->GetFirstHeaderValue("is_force_refresh") == "False" ? 304 : 200);
    m_urls[int(type)] = reply->Data;
    m_tags[int(type)] = tag;
    co_return reply;
}

void SpindleSessionManager::OnGetVerify(const std::string&, int status)
{
    if (status == 200 && SpindleLoadingUtils::IsLocalBluePrintExist()) isUpdatedBluePrint = false;
}

// The server's text becomes an address.
static bool IsWebAddress(const std::string& url) { return url.starts_with("http://") || url.starts_with("https://"); }

// Beside the old file, which stays until the new one is complete and can be opened.
Routine SpindleSessionManager::IEDownloadGameData(GameDataType type, Callback<bool> done)
{
    const std::string zip = type == GameDataType::Blueprints ? SpindleLoadingUtils::GetBlueprintsZipPath() : SpindleLoadingUtils::GetLocalizationZipPath();
    const std::string fresh = zip + ".new", url = m_urls[int(type)], tag = m_tags[int(type)];
    bool isThere = false;
    if (IsWebAddress(url)) {
        const Ptr<WebRequest> request = WebRequest::Get(url);
        request->SaveTo(fresh);
        request->Send();
        uint64_t received = 0;
        double lastNews = Clock::Real();
        while (!request->IsDone()) {
            co_await NextFrame();
            if (std::exchange(received, request->BytesReceived()) != request->BytesReceived()) lastNews = Clock::Real();
            if (Clock::Real() - lastNews > kLongestSilence) request->Abort();
        }
        isThere = request->Error().empty() && !request->IsHttpError() && ZipArchive::Open(fresh);
    }
    if (isThere) {
        Files::Move(fresh, zip);
        SpindleLoadingUtils::CloseZips();
        SaveAssetETag(zip, tag);
    } else {
        Files::Delete(fresh);
    }
    done(isThere);
}

Reply SpindleSessionManager::DownloadBlueprintVariants()
{
    const std::string variant = SCSUserAttributes->GetBlueprintVariantId(), zip = SpindleLoadingUtils::GetBlueprintsZipPath(variant);
    const std::string url = m_urls[int(GameDataType::Blueprints)], tag = m_tags[int(GameDataType::Blueprints)];
    if (!IsWebAddress(url)) throw std::runtime_error("there is no address for the tables of " + variant);
    const Ptr<SpindleResponseData> reply = co_await SpindleNetworkManager::Instance()->SendRequest(url, SpindleNetworkManager::Method::Get);
    const Ptr<ZipArchive> archive = reply->StatusCode == 200 ? ZipArchive::FromBytes(reply->Data) : nullptr;
    if (!archive) throw std::runtime_error("the tables of " + variant + " cannot be read");
    Files::Write(zip, reply->Data);
    SpindleLoadingUtils::CloseZips();
    if (!variant.empty()) {
        ValueMap saved;
        for (const std::string& entry : archive->Names()) SpindleLoadingUtils::BlueprintsVariantLookup.Set(entry, variant);
        for (const auto& [entry, owner] : SpindleLoadingUtils::BlueprintsVariantLookup) saved.Set(entry, owner);
        Preferences::SetText(SpindleLoadingUtils::BLUEPRINT_VARIANTS_LOOKUP, Json::Write(saved));
    }
    SaveAssetETag(zip, tag);
    co_return reply;
}
