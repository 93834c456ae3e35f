#include "app/assets/LKAssetBundleDownloader.h"
#include "app/assets/ZQXAssetBundleManager.h"
#include "app/assets/ZQXLODManager.h"
#include "app/assets/ZQXResourceManager.h"
#include "app/startup/SceneFlowManager.h"
#include "core/TFUtils.h"
#include "engine/core/HoldFlag.h"
#include "engine/core/Json.h"
#include "engine/core/Worker.h"
#include "engine/core/readers/Zip.h"
#include "engine/system/Clock.h"
#include "engine/system/Files.h"
#include "net/SQSettings.h"

// Bundles with a single asset have a list of hashes of their own: a small zip, of which the server is asked only whether
// there is a newer one. Another file tells in which folder the present content lies.

static std::string ManifestName(const char* extension)
{
    return std::string(ZQXLODManager::IsLowEndDevice() ? "lowrez" : "hirez") + "ManifestJson" + extension;
}
static std::string CacheFile() { return Files::TemporaryFolder() + "/ManifestCache/" + ManifestName(".zip"); }
static std::string TagFile() { return CacheFile() + ".LarkspurEtag"; }

using Hashes = std::optional<Map<std::string, std::string>>;
static Hashes ReadHashes(const std::string& text)
{
    const Value json = Json::Parse(text);
    const Value* keys = json.IsMap() ? json.Find("keys") : nullptr;
    const Value* values = json.IsMap() ? json.Find("values") : nullptr;
    if (!keys || !values || !keys->IsList() || !values->IsList() || values->Count() < keys->Count()) return {};
    Map<std::string, std::string> hashes;
    for (int i = 0; i < keys->Count(); ++i) hashes.Set((*keys)[i].To<std::string>(), (*values)[i].To<std::string>());
    return hashes;
}
static std::string ReadEntry(const std::string& zip)
{
    const std::string password = TFUtils::LoadString(Json::Parse(TFUtils::GetJsonFileContent("asset_bundle_settings.json")), "odl_manifest_password", "");
    const Ptr<ZipArchive> archive = ZipArchive::FromBytes(zip, password);
    return archive ? archive->Read(ManifestName(".txt")).value_or("") : std::string();
}

Routine ZQXAssetBundleManager::LoadODLManifestZipFile(std::string platformUrl)
{
    static constexpr double kUrlLifetime = 30; // s
    if (m_odlManifestLoading) co_return;
    const HoldFlag loading(m_odlManifestLoading);

    const double now = Clock::Real();
    if (!SceneFlowManager::InBattleScene() && (m_lastUrlUpdate < 0 || now - m_lastUrlUpdate >= kUrlLifetime)) {
        m_lastUrlUpdate = now;
        co_await LKAssetBundleDownloader::Instance()->GetAssetBundleURLCoroutine();
        const std::string url = ZQXResourceManager::ODLassetBundleBaseURL + "Android/";
        if (std::exchange(platformUrl, url) == url && m_odlHashes) co_return;
    } else if (m_odlHashes) co_return;

    std::string tag;
    Files::TryRead(TagFile(), tag);
    for (;;) {
        const Ptr<WebRequest> request = WebRequest::Get(platformUrl + ManifestName(".zip"));
        if (!tag.empty()) request->SetHeader("If-None-Match", tag);
        const Ptr<ZQXWWWManager::WWWInfo> info = ZQXWWWManager::Instance()->RegisterWWW(request);
        co_await ZQXWWWManager::WaitForWWWCoroutine(info);
        if (!info->HasAnswer()) co_return;
        const bool unchanged = request->Status() == 304;
        if (unchanged && m_odlHashes) co_return;
        m_odlHashes.reset();

        std::string zip;
        if (unchanged) Files::TryRead(CacheFile(), zip);
        else {
            zip = request->Data();
            Files::Write(CacheFile(), zip);
            tag = request->Header("ETag").value_or(tag);
            if (!tag.empty()) Files::Write(TagFile(), tag);
        }
        const std::string text = ReadEntry(zip);
        if (text.empty()) {
            Files::Write(TagFile(), "reload"); // no server's tag matches that
            co_return;
        }
        m_odlHashes = co_await RunOnPool([text] { return ReadHashes(text); });
        if (m_odlHashes || !unchanged) co_return;
        Files::Delete(CacheFile());
        Files::Delete(TagFile());
        tag.clear();
    }
}

Routine ZQXAssetBundleManager::GetODLUrlFromS3(Callback<const std::string&> done)
{
    const Ptr<WebRequest> request = WebRequest::Get(ODLVersionFileURL);
    const Ptr<ZQXWWWManager::WWWInfo> info = ZQXWWWManager::Instance()->RegisterWWW(request);
    co_await ZQXWWWManager::WaitForWWWCoroutine(info);
    std::string error = info->Error();
    if (info->HasAnswer()) {
        const Value file = Json::Parse(request->Data());
        const std::string& branch = SQSettings::ODL_BRANCH_NAME();
        auto find = [&](const std::string& kind) -> std::string {
            const std::string folder = file.IsMap() ? TFUtils::LoadString(file, kind + "_change_list", "") : "";
            if (!folder.empty()) return TFUtils::LoadString(file, kind + (branch == "dev" ? "_url_base_dev" : "_url_base"), "") + branch + "/" + folder + "/";
            error = "NO change list for [" + branch + "] is set in the lk_ODL_version.json file.";
            return {};
        };
        if (const std::string url = find("odl"); !url.empty()) SetODLAssetBundleURL(url);
        if (const std::string url = find("odb"); !url.empty()) SetODBAssetBundleURL(url);
    }
    if (done) done(error);
}
