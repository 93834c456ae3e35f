#include "app/startup/LoadingScreenController.h"

#include "analytics/LKAdsManager.h"
#include "app/assets/ABManager.h"
#include "app/assets/SpindleAssetBundleDownloader.h"
#include "app/assets/ZQXLODManager.h"
#include "app/assets/ZQXMemoryManager.h"
#include "app/assets/ZQXResourceManager.h"
#include "app/assets/ZQXSceneManager.h"
#include "app/profile/LKPVEProgressionData.h"
#include "app/profile/PlayerInfoScript.h"
#include "app/profile/SCSUserAttributes.h"
#include "app/startup/BusyIcon3DController.h"
#include "app/startup/ICWaitIndicator.h"
#include "app/startup/LoadingAnimPanelController.h"
#include "app/startup/SceneFlowManager.h"
#include "app/startup/SlideShowController.h"
#include "app/startup/SpindleStartUpScene.h"
#include "campaign/ChapterData.h"
#include "campaign/ChapterManager.h"
#include "campaign/MapNodeTemplateData.h"
#include "campaign/MapThemeData.h"
#include "core/OptionalFields.h"
#include "core/ZQXUtils.h"
#include "data/MiscParams.h"
#include "data/TipsData.h"
#include "engine/core/Reset.h"
#include "engine/render/Camera.h"
#include "engine/scene/Instantiate.h"
#include "engine/system/ActivityIndicator.h"
#include "engine/ui/Text.h"
#include "tutorial/NewbieModularFTUEController.h"
#include "ui/stack/UIManager.h"
#include "ui/TemplateParts.h"
#include "ui/tweens/UITweenController.h"

DESCRIBE(LoadingScreenController)
{
    SCENE("LoadingScreen");
    FIELDS(HideLoadingScreenTween)
    OPTIONAL_FIELDS(LoadingCamera, mBuildVersion, LoadNextSceneManually, LoadBattleDirectly)
}

using Place = SceneFlowManager::Scene;

// Holds on the wait ring. If a loading screen is destroyed too early, the next one releases them.
static int s_waitShowCount = 0;
static const OnReload reset([] { s_waitShowCount = 0; });

void LoadingScreenController::OnFirstFrame()
{
    if (ZQXLODManager::IsLowEndDevice()) ActivityIndicator::Start();
    StartRoutine(Load());
    if (BusyIcon3DController::HasInstance()) return;
    if (const Ref<SceneObject> logoPanel = ZQXResourceManager::LoadTemplate("Prefabs/GVX_LogoPanel")) Instantiate(logoPanel);
}

void LoadingScreenController::OnFrame()
{
    if (mBuildVersion && SpindleStartUpScene::IsReady()) std::exchange(mBuildVersion, nullptr)->SetText(""); // players don't need it
    if (std::exchange(LoadNextSceneManually, false)) {
        ZQXUtils::ClearMem();
        ZQXSceneManager::Instance()->LoadLevel(SceneFlowManager::GetNameFromScene(SceneFlowManager::GetCurrentScene()));
    }
    if (std::exchange(LoadBattleDirectly, false)) {
        ZQXUtils::ClearMem();
        SceneFlowManager::LoadBattleScene(/*bypass=*/true);
    }
}

static void ShowAdvertisementAfterBattle()
{
    const bool isWanted = UIManager::HasInstance() && SCSUserAttributes::IsAdvertPlacementActive(LKAdsPlacementType::Interstitial);
    if (!isWanted || !LKAdsManager::HasInstance()) return;
    LKAdsManager::Instance()->ShowInterstitial(
        "end_match", ValueMap{{"time_since_last_interstitial", DateTime::Now().ToText("HH:mm:ss tt")}});
}

Routine LoadingScreenController::Load()
{
    co_await Seconds(0.2);
    if (!LoadingAnimPanelController::HasInstance() || !LoadingAnimPanelController::Instance()->isFirstShow)
        StartSlideShow(TipsType::Common);
    co_await NextFrame();
    while (s_waitShowCount > 0) HideWaitIndicator(); // left by a battle that never began
    co_await Seconds(0.5);

    const Place target = SceneFlowManager::GetCurrentScene(), from = SceneFlowManager::GetPreviousScene();
    if (ZQXLODManager::IsLowEndDevice() && ZQXMemoryManager::HasInstance())
        co_await ZQXMemoryManager::Instance()->UnloadUnusedAssetsCoroutine("LoadingScreenController::LoadAsync");
    if (target == Place::FrontEnd) PreloadFrontEnd();
    else if (target == Place::Battle) PreloadBattle();
    if (from == Place::Battle && target == Place::FrontEnd) ShowAdvertisementAfterBattle();

    if (ZQXSceneManager::Instance()->IsBusy()) co_return; // another scene, or a reload, takes this one's place in this very frame
    const std::string name = SceneFlowManager::GetNameFromScene(target);
    const Ptr<SceneLoad> load = ZQXSceneManager::Instance()->LoadLevelAdditiveAsync(name);
    if (load) co_await load->Loaded();
    for (Scene* scene : SceneManager::Loaded())
        if (scene->GetName() == name) SceneManager::SetActive(*scene); // its light and its name count from now on
    if (target != Place::FrontEnd && target != Place::Battle) co_return;
    while (mIsLocked) co_await NextFrame();
    while (doneLoadingCount < shouldLoadCount) co_await NextFrame();

    if (target == Place::Battle) {
        s_waitShowCount += 2; // released by the end of the slide show and by the superstars' entrance
        if (ICWaitIndicator::HasInstance()) ICWaitIndicator::Instance()->Show();
    }
    ReadyToMoveForward = true;
    const Callback<> onHidden = Bind(this, [](LoadingScreenController& self) { self.StopSlideShow(); });
    PlayTween(HideLoadingScreenTween, onHidden);
    if (LoadingAnimPanelController::HasInstance()) LoadingAnimPanelController::Instance()->DestroyAnimPanel();
}

void LoadingScreenController::StopSlideShow()
{
    StopSlideShow(&LoadingScreenController::HideWaitIndicator);
    BusyIcon3DController::Show(false);
    StartRoutine(DestroySelf());
}

Routine LoadingScreenController::DestroySelf()
{
    while (s_waitShowCount > 0) co_await NextFrame();
    ActivityIndicator::Stop();
    if (LoadingCamera) DestroySoon(&LoadingCamera->GetObject());
    DestroySoon(&GetObject());
}

void LoadingScreenController::HideWaitIndicator()
{
    if (s_waitShowCount > 0 && --s_waitShowCount == 0 && ICWaitIndicator::HasInstance()) ICWaitIndicator::Instance()->Hide();
    if (LoadingAnimPanelController::HasInstance() && !LoadingAnimPanelController::Instance()->firstFTUEBattleLoaded)
        LoadingAnimPanelController::Instance()->DestroyFirstBattleFTUEAnim();
}

void LoadingScreenController::StartSlideShow(TipsType type)
{
    if (const Ref<SlideShowController> show = SlideShowController::GetOrMake()) show->TriggerSlideShow(type);
}

void LoadingScreenController::StopSlideShow(Callback<> done)
{
    if (SlideShowController::HasInstance()) SlideShowController::Instance()->StopSlideShow(std::move(done));
    else done();
}

// ---- What the next scene needs

static Ptr<MapThemeData> FindThemeOfFurthestMap()
{
    const Ptr<ChapterData> chapter = PlayerInfoScript::Progress().FindFurthestChapter(0);
    const Ptr<MapNodeTemplateData> map =
        chapter ? ChapterManager::Instance()->GetChapterMapTemplateData(std::string(chapter->ID), 0) : nullptr;
    return map ? MapThemeDataManager::Instance().GetData(map->BGTheme) : nullptr;
}

void LoadingScreenController::PreloadFrontEnd()
{
    const Ptr<MapThemeData> theme = FindThemeOfFurthestMap();
    if (!theme || theme->mapAssetBundle()) return;
    shouldLoadCount++;
    const auto done = [](LoadingScreenController& self, const auto&...) { self.PreloadDoneCallback(); };
    StartRoutine(MapThemeData::LoadMapAssetBundleCoroutine(theme, Bind(this, done), {}));
}

void LoadingScreenController::PreloadBattle()
{
    shouldLoadCount += ABManager::Instance()->PreloadAssetBundles(Bind(this, &LoadingScreenController::PreloadDoneCallback));
    if (!MiscParams::Instance().IsBattleEnvEnable || !NewbieModularFTUEController::IsModularFTUECompleted()) return;
    shouldLoadCount++;
    const auto done = [](LoadingScreenController& self, const auto&...) { self.PreloadDoneCallback(); };
    StartRoutine(SpindleAssetBundleDownloader::Instance()->DownloadLoadArenaAssetBundle(Bind(this, done)));
}
