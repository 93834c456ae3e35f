#include "app/assets/LKAssetBundleDownloader.h"
#include "analytics/LKAnalyticsManager.h"
#include "app/assets/SpindleAssetBundleDownloader.h"
#include "app/assets/ZQXLODManager.h"
#include "app/assets/ZQXResourceManager.h"
#include "app/startup/LoadingAnimPanelController.h"
#include "app/startup/NewLoadingUI_R43.h"
#include "app/startup/SlideShowController.h"
#include "app/startup/SpindleLoadingUtils.h"
#include "core/TFUtils.h"
#include "core/ZQXLocalization.h"
#include "engine/core/Json.h"
#include "engine/system/Device.h"
#include "net/SQSettings.h"
#include "ui/BackButtonManager.h"
#include "ui/SimplePopupController.h"

DESCRIBE(LKAssetBundleDownloader) {}

// ---- Names

template <class... Parts>
static std::string NameOfBundle(const Parts&... parts)
{
    std::string name;
    ((name += parts), ...);
    for (char& letter : name)
        if (letter >= 'A' && letter <= 'Z') letter += 'a' - 'A';
    return name;
}
static const char* Quality(bool lowRes) { return lowRes ? "_lowrez" : "_hirez"; }

std::string LKAssetBundleDownloader::GetVariantSuffix(bool lowRes, bool mhirez) { return !lowRes && mhirez ? "_mhirez" : Quality(lowRes); }
std::string LKAssetBundleDownloader::GetDeviceSuffix() { return GetVariantSuffix(ZQXLODManager::IsLowEndDevice(), !ZQXLODManager::IsHDDevice()); }

std::string LKAssetBundleDownloader::GetResourceAssetBundleName(std::string_view suffix) { return NameOfBundle("lk_resources", suffix); }
std::string LKAssetBundleDownloader::GetSceneAssetBundleName(std::string_view suffix) { return NameOfBundle("lk_scenes", suffix); }
std::string LKAssetBundleDownloader::GetCharacterAssetBundleName(std::string_view group, std::string_view templateName, bool lowRes)
{
    return NameOfBundle("odb/characters/lk_character_", group, "_", templateName, Quality(lowRes));
}
std::string LKAssetBundleDownloader::GetSSVariantAssetBundleName(std::string_view group, std::string_view templateName, bool lowRes, std::string_view variant)
{
    return NameOfBundle(GetCharacterAssetBundleName(group, templateName, lowRes), "_tex.", variant);
}
std::string LKAssetBundleDownloader::GetAbilityAssetBundleName(std::string_view animTrigger) { return NameOfBundle("odb/abilities/", animTrigger, "_hirez"); }
std::string LKAssetBundleDownloader::GetRosterAssetBundleName(std::string_view animatorName) { return NameOfBundle("odb/rosters/", animatorName, "_hirez"); }
std::string LKAssetBundleDownloader::GetRosterBackgroundAssetBundleName(std::string_view eventFolder, bool lowRes)
{
    return NameOfBundle("odb/rosterbg/", eventFolder, Quality(lowRes));
}
std::string LKAssetBundleDownloader::GetVictoryAssetBundleName(std::string_view templateName) { return NameOfBundle("odb/victories/", templateName, "_hirez"); }
std::string LKAssetBundleDownloader::GetMapAssetBundleName(std::string_view folder, bool lowRes) { return NameOfBundle("odb/maps/", folder, Quality(lowRes)); }
std::string LKAssetBundleDownloader::GetVFXAssetBundleName(std::string_view folder, bool lowRes) { return NameOfBundle("odb/vfxs/", folder, Quality(lowRes)); }
std::string LKAssetBundleDownloader::GetArenaAssetBundleName(std::string_view folder, bool lowRes) { return NameOfBundle("odb/arena/", folder, Quality(lowRes)); }

std::string LKAssetBundleDownloader::GetOnDemandLooseAssetBundleName(std::string_view path, bool lowRes, bool appendVariantPrefix)
{
    if (!appendVariantPrefix) return NameOfBundle("OnDemandLoose/", path, Quality(lowRes));
    const size_t slash = path.rfind('/');
    const std::string_view folder = slash == path.npos ? "" : path.substr(0, slash), file = path.substr(slash + 1);
    const bool needsPrefix = ZQXLODManager::IsLowEndDevice() && !file.starts_with("low_");
    return NameOfBundle("OnDemandLoose/", folder, "/", needsPrefix ? "low_" : "", file, Quality(lowRes));
}
std::string LKAssetBundleDownloader::GetOnDemandLooseAssetBundleName(std::string_view path)
{
    return GetOnDemandLooseAssetBundleName(path, ZQXLODManager::IsLowEndDevice(), true);
}

// ---- Where the content lies

// What the game ships, for as long as no server has said otherwise.
void LKAssetBundleDownloader::ReadSettings()
{
    ZQXAssetBundleManager& bundles = *ZQXAssetBundleManager::Instance();
    const Value file = Json::Parse(TFUtils::GetJsonFileContent("asset_bundle_settings.json"));
    auto url = [&](std::string_view key) { return TFUtils::LoadString(file, key, ""); };
    if (bundles.AssetBundleURL.empty()) bundles.AssetBundleURL = url("asset_bundle_url");
    if (bundles.GetODLAssetBundleURL().empty()) bundles.SetODLAssetBundleURL(url("odl_asset_bundle_url"));
    if (bundles.GetODBAssetBundleURL().empty()) bundles.SetODBAssetBundleURL(url("odb_asset_bundle_url"));
    if (bundles.ODLVersionFileURL.empty()) bundles.ODLVersionFileURL = SpindleLoadingUtils::GetODLS3URL();
    if (bundles.ODBVersionFileURL.empty()) bundles.ODBVersionFileURL = SQSettings::ODB_VERSION_URL();
}

Routine LKAssetBundleDownloader::GetAssetBundleURLCoroutine()
{
    ReadSettings();
    const Ref<ZQXAssetBundleManager>& bundles = ZQXAssetBundleManager::Instance();
    for (;;) {
        auto error = New<std::string>();
        co_await bundles->GetODLUrlFromS3([error](const std::string& text) { *error = text; });
        if (error->empty() || !bundles->GetODLAssetBundleURL().empty()) break; // the old place will do
        co_await AskToRetry("80");
    }
    ZQXResourceManager::assetBundleBaseURL = bundles->AssetBundleURL;
    ZQXResourceManager::ODLassetBundleBaseURL = bundles->GetODLAssetBundleURL();
    ZQXResourceManager::ODBassetBundleBaseURL = bundles->GetODBAssetBundleURL();
    ZQXResourceManager::ReviseResourcePathPrefix();
}

// ---- Errors

void LKAssetBundleDownloader::ShowMessage(const std::string& title, const std::string& body, Callback<> retry, const std::string& retryButton)
{
    if (isDownloadFullAssetBundleInBackground) {
        StartRoutine(RetrySoon(std::move(retry)));
        return;
    }
    if (const Ref<SimplePopupController>& popups = SimplePopupController::Instance()) {
        popups->ShowMessage(title, body, [retry] { retry(); }, retryButton, SimplePopupController::PopupPriority::Normal, !BackButtonManager::HasInstance());
        return;
    }
    m_alertRetries.insert(m_alertRetries.begin(), std::move(retry));
    Device::ShowAlert(title, body, {retryButton});
}
Routine LKAssetBundleDownloader::AskToRetry(std::string errorCode, std::string bodyKey)
{
    auto answered = New<bool>(false);
    ShowMessage(ZQXLocalization::Get("!!ERROR_LOADING_ASSETS_TITLE") + errorCode, ZQXLocalization::Get(bodyKey) + "\n", [answered] { *answered = true; },
        ZQXLocalization::Get("!!Btn_Retry"));
    co_await Until([answered] { return *answered; });
}
// Trying again at once would keep the server and this device busy with nothing else.
Routine LKAssetBundleDownloader::RetrySoon(Callback<> retry)
{
    co_await RealSeconds(2);
    retry();
}

void LKAssetBundleDownloader::OnEnabled()
{
    Device::onAlertButton += Bind(this, &LKAssetBundleDownloader::OnAlertButton);
    Device::onAlertCancelled += Bind(this, &LKAssetBundleDownloader::OnAlertClosed);
}
void LKAssetBundleDownloader::OnDisabled()
{
    Device::onAlertButton -= Bind(this, &LKAssetBundleDownloader::OnAlertButton);
    Device::onAlertCancelled -= Bind(this, &LKAssetBundleDownloader::OnAlertClosed);
}
void LKAssetBundleDownloader::OnAlertClosed()
{
    if (m_alertRetries.empty()) return;
    const Callback<> retry = m_alertRetries.front();
    m_alertRetries.RemoveAt(0);
    retry();
}
void LKAssetBundleDownloader::OnAppFocus(bool focused)
{
    for (int i = m_alertRetries.Count(); focused && i > 0; --i) OnAlertClosed(); // the system has closed its alerts
}

// ---- The full download

static List<std::string> MainBundles()
{
    const std::string suffix = LKAssetBundleDownloader::GetDeviceSuffix();
    return {LKAssetBundleDownloader::GetCommonAssetBundleName(), LKAssetBundleDownloader::GetResourceAssetBundleName(suffix),
        LKAssetBundleDownloader::GetSceneAssetBundleName(suffix)};
}
static int64_t TotalSize()
{
    const Ref<SpindleAssetBundleDownloader>& startUp = SpindleAssetBundleDownloader::Instance();
    return startUp ? startUp->commonBytes + startUp->resourceBytes + startUp->sceneBytes : 0;
}

// The start-up has measured them.
bool LKAssetBundleDownloader::CaculateAssetBundleDownloadSize()
{
    ZQXResourceManager::SetUsingAssetBundles(true);
    ZQXResourceManager::ReviseResourcePathPrefix();
    LKAnalyticsManager::Instance()->TrackFirstStepFTUE("CalculateDownloadSize");
    return TotalSize() <= 0;
}
bool LKAssetBundleDownloader::IsAssetBundleCached()
{
    const Ref<ZQXAssetBundleManager>& bundles = ZQXAssetBundleManager::Instance();
    const List<std::string> names = MainBundles();
    return std::all_of(names.begin(), names.end(), [&](const std::string& name) { return bundles->IsBundleCached(name); });
}

void LKAssetBundleDownloader::ShowDownloadAssetLoaderUI()
{
    if (LoadingAnimPanelController::HasInstance()) LoadingAnimPanelController::Instance()->ShowAnimPanel();
    if (!NewLoadingUI_R43::HasInstance()) return;
    NewLoadingUI_R43& bar = *NewLoadingUI_R43::Instance();
    bar.getProgressCallback = [self = Ref<LKAssetBundleDownloader>(this)](std::string& message, float& progress) {
        if (!self) return false;
        static constexpr int64_t kMegabyte = 1 << 20;
        const int64_t total = TotalSize();
        const float part = ZQXAssetBundleManager::Instance()->GetLoadProgress(true, false);
        const int64_t done = self->m_downloadedSize + int64_t(double(part) * double(self->m_currentSize));
        message = std::to_string(done / kMegabyte) + "/" + std::to_string(total / kMegabyte) + "MB";
        progress = total > 0 ? std::min(float(double(done) / double(total)), 1.0f) : 0;
        return true;
    };
    bar.ShowUI();
}
void LKAssetBundleDownloader::StartSlideShow(TipsType type)
{
    if (const Ref<SlideShowController> show = SlideShowController::GetOrMake()) show->TriggerSlideShow(type);
}
void LKAssetBundleDownloader::StopSlideShow()
{
    if (SlideShowController::HasInstance()) SlideShowController::Instance()->StopSlideShow();
}

// Until it is there; the player is asked after each failure.
Routine LKAssetBundleDownloader::LoadStep(std::string name, int errorCode)
{
    m_loadCount++;
    for (;;) {
        if (ZQXAssetBundleManager::IsDiskSpaceFull()) {
            co_await AskToRetry("", "!!ERROR_LOADING_ASSETS_BODY_NO_SPACE");
        } else {
            LKAnalyticsManager::ReportStartupTime("BUNDLE_DL_START : " + name);
            auto loaded = New<bool>(false);
            co_await ZQXAssetBundleManager::Instance()->LoadAssetBundleCoroutine(
                {.baseUrl = ZQXResourceManager::assetBundleBaseURL, .name = name}, [loaded](bool worked, const std::string&, const Ptr<Bundle>&) { *loaded = worked; });
            if (*loaded) break;
            co_await AskToRetry(std::to_string(errorCode));
        }
    }
    m_doneCount++;
}

Routine LKAssetBundleDownloader::IE_StartDownloadFullAssetBundle()
{
    LKAnalyticsManager::Instance()->TrackFirstStepFTUE("StartAssetBundleDownload");
    if (!isDownloadFullAssetBundleInBackground) ShowDownloadAssetLoaderUI();
    co_await GetAssetBundleURLCoroutine();

    const Ref<ZQXAssetBundleManager>& bundles = ZQXAssetBundleManager::Instance();
    const Ref<SpindleAssetBundleDownloader>& startUp = SpindleAssetBundleDownloader::Instance();
    const int64_t sizes[] = {startUp ? startUp->commonBytes : 0, startUp ? startUp->resourceBytes : 0, startUp ? startUp->sceneBytes : 0};
    static constexpr int kErrorCodes[] = {1, 2, 4};
    const List<std::string> names = MainBundles();
    m_downloadedSize = 0;
    bundles->TotalLoadSteps = names.Count();
    for (size_t i = 0; i < names.size(); ++i) {
        bundles->CurrentLoadStep = int(i);
        m_currentSize = sizes[i];
        co_await LoadStep(names[i], kErrorCodes[i]);
        m_downloadedSize += std::exchange(m_currentSize, 0);
        ZQXResourceManager::SetUsingAssetBundles(true);
    }
    bundles->CurrentLoadStep = bundles->TotalLoadSteps = 0;
    if (NewLoadingUI_R43::HasInstance()) {
        NewLoadingUI_R43::Instance()->HideUI();
        NewLoadingUI_R43::Instance()->getProgressCallback = nullptr;
    }
    onDownloadFullAssetBundleDone();
}
bool LKAssetBundleDownloader::IsDone() const { return m_loadCount >= 1 && m_doneCount >= m_loadCount; }
