// The bundle manager's download for the tutorial: the resources, then the scenes.

#include "app/assets/ContentLocations.h"
#include "app/assets/DownloadProgress.h"
#include "app/assets/LKAssetBundleDownloader.h"
#include "app/assets/LKAssetBundleDownloaderUI.h"
#include "app/assets/RetryPrompt.h"
#include "app/assets/ZQXAssetBundleManager.h"
#include "app/assets/ZQXWWWManager.h"
#include "core/TFUtils.h"
#include "core/ZQXLocalization.h"
#include "engine/assets/Bundle.h"
#include "engine/system/Preferences.h"

static constexpr const char* kLoadedKey = "isLoadedResource";

bool ZQXAssetBundleManager::isLoadedResource() { return Preferences::GetInt(kLoadedKey) != 0; }

void ZQXAssetBundleManager::SetIsLoadedResource(bool loaded)
{
    Preferences::SetInt(kLoadedKey, loaded ? 1 : 0);
    TFUtils::SavePlayerPrefs();
}

void ZQXAssetBundleManager::LoadFullResourcesAssetBundle()
{
    const std::string name = LKAssetBundleDownloader::GetResourceAssetBundleName();
    StartRoutine(LoadFullAssetBundleCoroutine(name, Bind(this, &ZQXAssetBundleManager::LoadFullScenesAssetBundle)));
}

void ZQXAssetBundleManager::LoadFullScenesAssetBundle()
{
    const std::string name = LKAssetBundleDownloader::GetSceneAssetBundleName();
    StartRoutine(LoadFullAssetBundleCoroutine(name, Bind(this, &ZQXAssetBundleManager::FinishFullDownload)));
}

void ZQXAssetBundleManager::FinishFullDownload()
{
    SetIsLoadedResource(true);
    isDownloadFullAssetbundleDone = true;
}

Routine ZQXAssetBundleManager::LoadFullAssetBundleCoroutine(std::string name, Callback<> done)
{
    for (;;) {
        BundleResult result;
        co_await TryFullAssetBundle(name, &result);

        // The download replaces a bundle of the same name. With the same content, that one keeps it from being opened.
        const Ptr<Bundle> old = GetAssetBundleByName(name);
        const bool isOldInTheWay = old && result.error.ends_with(Bundle::kAlreadyOpen);
        if (result.bundle || isOldInTheWay) UnloadAssetBundle(old, UnloadObjects::Keep);

        if (result.bundle) {
            co_await CacheAssetBundle(result.bundle, name);
            done();
            co_return;
        }
        // The network may come back by itself, but only the player can make room on the disk.
        if (result.trouble != DownloadTrouble::Network) co_await LKAssetBundleDownloader::Instance()->AskToRetry(result.trouble);
        else if (!isOldInTheWay) co_await Seconds(RetryPrompt::kQuietRetry);
    }
}

Routine ZQXAssetBundleManager::TryFullAssetBundle(std::string name, BundleResult* result)
{
    const std::string platformUrl = LKAssetBundleDownloader::GetBasePlatformUrl();
    StartRoutine(CalculateFullResourceBundleSize(platformUrl + name));
    loadProgress = 0;
    co_await mainFullManifest.WaitWhileLoading();
    if (!GetMainFullManifest()) co_await mainFullManifest.Download(platformUrl + kPlatform);
    if (GetMainFullManifest())
        co_await DownloadVersion(platformUrl + name, GetMainFullManifest()->GetHash(name), &fullResourceWWWinfo, result);
}

Routine ZQXAssetBundleManager::CalculateFullResourceBundleSize(std::string url)
{
    const Ptr<WatchedRequest> request = ZQXWWWManager::Instance()->RegisterWWW(WebRequest::Head(url));
    co_await request->Wait();
    totalFullResourceBundleSize = request->GetContentLength().value_or(kAssumedFullSize);
}

bool ZQXAssetBundleManager::GetFullResourceProgress(std::string& message, float& progress) const
{
    const double part = GetFullResourceLoadProgress(fullResourceWWWinfo, true);
    const DownloadProgress bytes{int64_t(part * double(totalFullResourceBundleSize)), totalFullResourceBundleSize};
    message = ZQXLocalization::Get("!!DOWNLOADING") + "++\n" + bytes.Text();
    progress = bytes.Fraction();
    return true;
}

void ZQXAssetBundleManager::ShowProgressBarForFullResourceBundle()
{
    if (const Ref<LKAssetBundleDownloaderUI> display = LKAssetBundleDownloaderUI::Instance()) {
        display->getProgressCallback = Bind(this, &ZQXAssetBundleManager::GetFullResourceProgress);
        display->forceHideBusy = true;
        display->HideMessageLabel(false);
    }
    CurrentLoadStep = 0;
    TotalLoadSteps = 1;
}

void ZQXAssetBundleManager::HideProgressBarForFullResourceBundle()
{
    CurrentLoadStep = TotalLoadSteps = 0;
    if (const Ref<LKAssetBundleDownloaderUI> display = LKAssetBundleDownloaderUI::Instance()) {
        display->DisableProgressBar(true);
        display->getProgressCallback = nullptr;
    }
}
