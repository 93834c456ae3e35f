// The steps of the start that bring the bundles. When one fails, the downloader tells the player and has the step repeated.

#include "app/assets/SpindleAssetBundleDownloader.h"
#include "app/startup/SpindleStartUpScene.h"
#include "app/startup/StartUpPhase.h"
#include "tutorial/NewbieModularFTUEController.h"

using Flag = SpindleStartUpScene::LoadingState;

void SpindleStartUpScene::RunBundleStep(Routine step) { RunStep(std::move(step), OnFailure::OnlyLog); }

void SpindleStartUpScene::GetODLUrlFromS3ErrorCallback() { RunBundleStep(GetODLUrlFromS3()); }
void SpindleStartUpScene::DownloadAssetBundleManifestsErrorCallback() { RunBundleStep(DownloadAssetBundleManifests()); }
void SpindleStartUpScene::CalculateAssetBundleSizeErrorCallback() { RunBundleStep(CalculateAssetBundleSize()); }

void SpindleStartUpScene::DownloadAssetBundleErrorCallback(const std::string& bundleKey)
{
    if (bundleKey == SpindleAssetBundleDownloader::COMMON_ASSETBUNDLE_NAME) RunBundleStep(StartDownloadCommonBundle());
    else if (bundleKey == SpindleAssetBundleDownloader::RESOURCE_ASSETBUNDLE_NAME) RunBundleStep(StartDownloadResourcesBundle());
    else if (bundleKey == SpindleAssetBundleDownloader::SCENE_ASSETBUNDLE_NAME) RunBundleStep(StartDownloadScenesBundle());
}

// ---- Addresses, manifests and sizes

Routine SpindleStartUpScene::GetODLUrlFromS3()
{
    if (assetBundleDownloader->odlManifestURL.empty()) {
        const StartUpPhase phase("GetODLUrlFromS3");
        if (!co_await assetBundleDownloader->GetODLFromS3()) co_return;
        phase.Done();
    }
    SetLoadingState(Flag::GetODLUrlFromS3Done, true);
    SetSubState(AsyncState::DownloadAssetBundleManifests);
}

Routine SpindleStartUpScene::DownloadAssetBundleManifests()
{
    if (!assetBundleDownloader->hasStartedGetMainifest) {
        const StartUpPhase phase("DownloadAssetBundleManifests");
        co_await assetBundleDownloader->GetGameManifestFiles();
        phase.Done();
    }
    SetLoadingState(Flag::DownloadAssetBundleManifestsDone, true);
    SetSubState(AsyncState::CalculateAssetBundleSize);
}

Routine SpindleStartUpScene::CalculateAssetBundleSize()
{
    if (!assetBundleDownloader->hasStartedCalculateSize) {
        const StartUpPhase phase("CalculateAssetBundleSize");
        co_await assetBundleDownloader->CalculateAssetBundleSize();
        phase.Done();
    }
    SetLoadingState(Flag::CalculateAssetBundleSizeDone, true);
    assetBundleDownloader->ShouldShowDownloadPromp(Bind(this, &SpindleStartUpScene::DownloadPrompCallback));
}

void SpindleStartUpScene::DownloadPrompCallback() { RunStep(StartDownloadAssetbundleAsync()); }

// Only the login tells whether this is a new player, whose bundles come during the first battle.
Routine SpindleStartUpScene::StartDownloadAssetbundleAsync()
{
    co_await WaitForLogin();
    if (assetBundleDownloader->ShouldDownloadAssetbundle()) SetSubState(AsyncState::DownloadCommonBundle);
    else SetAllAssetBundleStateDone();
}

void SpindleStartUpScene::SetAsyncStateForFTUE() { SetSubState(AsyncState::DownloadCommonBundle, true); }

// ---- The three bundles

Routine SpindleStartUpScene::StartDownloadCommonBundle()
{
    const StartUpPhase phase("DownloadCommonBundle");
    co_await assetBundleDownloader->DownloadCommonBundle();
    phase.Done();
    SetLoadingState(Flag::DownloadCommonBundleDone, true);
    SetSubState(AsyncState::DownloadResourcesBundle, true);
}

Routine SpindleStartUpScene::StartDownloadResourcesBundle()
{
    const StartUpPhase phase("DownloadResourcesBundle");
    co_await assetBundleDownloader->DownloadResourcesBundle();
    phase.Done();
    SetLoadingState(Flag::DownloadResourcesBundleDone, true);
    SetSubState(AsyncState::DownloadScenesBundle, true);
}

Routine SpindleStartUpScene::StartDownloadScenesBundle()
{
    const StartUpPhase phase("DownloadScenesBundle");
    co_await assetBundleDownloader->DownloadScenesBundle();
    phase.Done();
    FinishedDownloadScenesBundle();
}

void SpindleStartUpScene::FinishedDownloadScenesBundle()
{
    SpindleAssetBundleDownloader& downloader = *assetBundleDownloader;
    downloader.ApplyRosterAnimHolder();
    downloader.automaticallyRetry = true;
    downloader.isDownloadBackground = false;
    if (NewbieModularFTUEController::HasInstance()) NewbieModularFTUEController::Instance()->downloadFullAssetBundle = false;
    if (AssetBundleDoneCallback.HasListeners()) {
        downloader.HideDownloadUI();
        AssetBundleDoneCallback();
    }
    SetAllAssetBundleStateDone();
}

void SpindleStartUpScene::SetAllAssetBundleStateDone()
{
    StartRoutine(assetBundleDownloader->DownloadLoadArenaAssetBundle());
    StartRoutine(assetBundleDownloader->DownloadEventRosterAssetBundle());
    SetLoadingState(kBundles, true);
}
