// The rest of the game comes during the first steps or right behind them. Whoever goes on before it is there waits here.
#include "app/assets/DownloadPromptManager_R33.h"
#include "app/assets/FullBundleDownload.h"
#include "app/assets/LKAssetBundleDownloader.h"
#include "app/assets/RetryPrompt.h"
#include "app/assets/ZQXAssetBundleManager.h"
#include "app/assets/ZQXSmartBundle.h"
#include "app/startup/LoadingAnimPanelController.h"
#include "app/startup/LoadingScreenController.h"
#include "app/startup/NewLoadingUI_R43.h"
#include "app/startup/SceneFlowManager.h"
#include "app/startup/SpindleStartUpScene.h"
#include "core/ZQXLocalization.h"
#include "data/TipsData.h"
#include "tutorial/lessons/LessonWords.h"
#include "tutorial/NewbieModularFTUEController.h"
#include "tutorial/TutorialController.h"

using Gate = TutorialController;

static void HideCover()
{
    if (LoadingAnimPanelController::HasInstance()) LoadingAnimPanelController::Instance()->DestroyAnimPanel();
}

// ---- The end: everything is there.

static void LeadHome(Gate&);
static void Await(Gate& gate, bool waits)
{
    Event<>& done = LKAssetBundleDownloader::onDownloadFullAssetBundleDone;
    done -= Bind(&gate, LeadHome); // once, whoever asks
    if (waits) done += Bind(&gate, LeadHome);
}

static void LeadHome(Gate& gate)
{
    Await(gate, false);
    if (NewbieModularFTUEController::HasInstance()) NewbieModularFTUEController::Instance()->downloadFullAssetBundle = false;
    if (NewLoadingUI_R43::HasInstance()) NewLoadingUI_R43::Instance()->HideUI();
    HideCover();
    SceneFlowManager::LoadFrontEndScene();
}

// ---- The question before it. Either answer ends it.

static void OnContinue(Gate& gate);
static void OnQuit(Gate& gate);
static void AskFirst(Gate& gate, bool asks)
{
    using Prompt = DownloadPromptManager_R33;
    Prompt::onClickQuitButton -= Bind(&gate, OnQuit);
    Prompt::onClickContinueButton -= Bind(&gate, OnContinue);
    if (!asks) return;
    Prompt::onClickQuitButton += Bind(&gate, OnQuit);
    Prompt::onClickContinueButton += Bind(&gate, OnContinue);
}

static void OnQuit(Gate& gate)
{
    AskFirst(gate, false);
    SpindleStartUpScene::Instance()->ReloadGame();
    HideCover();
}

static void OnContinue(Gate& gate)
{
    AskFirst(gate, false);
    LKAssetBundleDownloader& downloader = *LKAssetBundleDownloader::Instance();
    Await(gate, true);
    gate.StartRoutine(downloader.IE_StartDownloadFullAssetBundle());
    downloader.ShowDownloadAssetLoaderUI();
}

// ---- How much it is. A failure is told, and tried again as often as the player likes.

static void PrepareAnew(Gate& gate);

static Routine Prepare(Ref<Gate> gate)
{
    if (const Ref<ZQXSmartBundle> staged = ZQXSmartBundle::Instance()) co_await staged->Init();
    co_await ZQXAssetBundleManager::Instance()->LoadMainManifest(LKAssetBundleDownloader::GetBasePlatformUrl());
    const Ref<LKAssetBundleDownloader> downloader = LKAssetBundleDownloader::Instance();
    const bool hasFailed = co_await downloader->CaculateAssetBundleDownloadSize();
    if (!gate) co_return;
    if (hasFailed) {
        downloader->ShowMessage(RetryPrompt::Title(DownloadTrouble::Network, "0"),
            ZQXLocalization::Get("!!ERROR_LOADING_ASSETS_BODY") + "\n", Bind(gate.get(), PrepareAnew), ZQXLocalization::Get("!!Btn_Retry"));
        co_return;
    }
    const bool isRunning = std::exchange(downloader->isDownloadFullAssetBundleInBackground, false);
    const bool isWanted = NewbieModularFTUEController::HasInstance() && NewbieModularFTUEController::Instance()->downloadFullAssetBundle;
    if (!isWanted) {
        LeadHome(*gate);
        co_return;
    }
    using Prompt = DownloadPromptManager_R33;
    const Ref<FullBundleDownload> download = downloader->GetComponent<FullBundleDownload>();
    if (!isRunning && download && Prompt::IsShowPopup(download->TotalSize()) && Prompt::HasInstance()) {
        AskFirst(*gate, true);
        Prompt::Instance()->ShowPopup(download->TotalSize());
        co_return;
    }
    Await(*gate, true);
    downloader->ShowDownloadAssetLoaderUI();
}

static void PrepareAnew(Gate& gate)
{
    static RoutineHandle s_preparing; // one at a time
    s_preparing.Stop();
    s_preparing = gate.StartRoutine(Prepare(&gate));
}

// ---- A step that needs it

static Routine HoldBack(Ref<Gate> gate, std::string step)
{
    LKAssetBundleDownloader::StartSlideShow(TipsType::BeforeFTUE);
    ZQXAssetBundleManager::Instance()->ShowProgressBarForFullResourceBundle();
    co_await Until([] { return ZQXAssetBundleManager::Instance()->isDownloadFullAssetbundleDone; });
    ZQXAssetBundleManager::Instance()->HideProgressBarForFullResourceBundle();
    LKAssetBundleDownloader::StopSlideShow();
    if (gate) gate->AdvanceToState(step);
}

static const LessonActions s_download{
    {"DownloadFullResoucesAssetBunder",
        [](Gate&, const std::string&) { ZQXAssetBundleManager::Instance()->LoadFullResourcesAssetBundle(); }},
    {"WaitForDownloadFullAssetbundleCorroutine", [](Gate& gate, const std::string& step) { gate.StartRoutine(HoldBack(&gate, step)); }},
    {"ErrorCaculateAssetBundleDownloadSize", [](Gate& gate, const std::string&) { PrepareAnew(gate); }},
};
