#include "app/startup/LoadingScreenController.h"

#include "analytics/LKAdsManager.h"
#include "app/assets/SpindleAssetBundleDownloader.h"
#include "app/assets/ZQXLODManager.h"
#include "app/assets/ZQXMemoryManager.h"
#include "app/assets/ZQXSceneManager.h"
#include "app/profile/PlayerInfoScript.h"
#include "app/startup/BusyIcon3DController.h"
#include "app/startup/ICWaitIndicator.h"
#include "app/startup/LoadingAnimPanelController.h"
#include "app/startup/SceneFlowManager.h"
#include "app/startup/SlideShowController.h"
#include "app/startup/SpindleSessionManager.h"
#include "data/MiscParams.h"
#include "data/SCSUserAttributes.h"
#include "data/TipsData.h"
#include "engine/core/NotBuilt.h"
#include "engine/render/Camera.h"
#include "engine/scene/Instantiate.h"
#include "superstars/AbilityData.h"
#include "superstars/AbilityItem.h"
#include "superstars/WrestlerItem.h"
#include "tutorial/NewbieModularFTUEController.h"
#include "ui/UITweenController.h"

DESCRIBE(LoadingScreenController)
{
    SCENE("LoadingScreen");
    FIELDS(LoadingCamera, HideLoadingScreenTween)
}

void LoadingScreenController::OnFirstFrame() { StartRoutine(Load()); }

Routine LoadingScreenController::Load()
{
    co_await Seconds(0.2);
    if (!LoadingAnimPanelController::HasInstance() || !LoadingAnimPanelController::Instance()->isFirstShow) StartSlideShow(TipsType::Common);
    co_await NextFrame();
    while (s_waitShowCount > 0) HideWaitIndicator(); // left by a battle that never began
    co_await Seconds(0.5);

    using Scene = SceneFlowManager::Scene;
    const Scene target = SceneFlowManager::GetCurrentScene(), from = SceneFlowManager::GetPreviousScene();
    if (ZQXLODManager::IsLowEndDevice() && ZQXMemoryManager::HasInstance()) co_await ZQXMemoryManager::Instance()->UnloadUnusedAssetsCoroutine("LoadingScreen");
    if (target == Scene::FrontEnd) PreloadFrontEnd();
    else if (target == Scene::Battle) PreloadBattle();

    const Ptr<SCSUserAttributes> segment = SpindleSessionManager::HasInstance() ? SpindleSessionManager::Instance()->SCSUserAttributes : nullptr;
    if (from == Scene::Battle && target == Scene::FrontEnd && segment && segment->IsAdvertPlacementActive(LKAdsPlacementType::Interstitial) && LKAdsManager::HasInstance())
        LKAdsManager::Instance()->ShowInterstitial("end_match");

    if (const Ptr<SceneLoad> load = ZQXSceneManager::Instance()->LoadLevelAdditiveAsync(SceneFlowManager::GetNameFromScene(target))) co_await load->Loaded();
    if (target != Scene::FrontEnd && target != Scene::Battle) co_return;
    co_await Until([this] { return !mIsLocked; });
    co_await Until([this] { return IsPreloadDone(); });
    if (target == Scene::Battle) {
        s_waitShowCount += 2; // released by the end of the slide show and by the superstars' entrance
        if (ICWaitIndicator::HasInstance()) ICWaitIndicator::Instance()->Show();
    }
    ReadyToMoveForward = true;
    if (HideLoadingScreenTween) HideLoadingScreenTween->PlayWithCallback(Bind(this, &LoadingScreenController::Stop));
    else Stop();
    if (LoadingAnimPanelController::HasInstance()) LoadingAnimPanelController::Instance()->DestroyAnimPanel();
}

void LoadingScreenController::Stop()
{
    StopSlideShow(&LoadingScreenController::HideWaitIndicator);
    if (BusyIcon3DController::HasInstance()) {
        BusyIcon3DController::Instance()->shouldShow = false;
        BusyIcon3DController::Instance()->EnableBusyIcon(false);
    }
    StartRoutine(DestroySelf());
}

Routine LoadingScreenController::DestroySelf()
{
    co_await Until([] { return s_waitShowCount <= 0; });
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
    else if (done) done();
}

// ---- What the next scene needs

void LoadingScreenController::PreloadFrontEnd()
{
    NOT_BUILT(); // the bundle of the furthest map
}

void LoadingScreenController::PreloadBattle()
{
    for (const List<Ptr<WrestlerItem>>* side : {&PlayerInfoScript::State().PlayerWrestlers, &PlayerInfoScript::State().OpponentWrestlers})
        for (const Ptr<WrestlerItem>& superstar : *side) {
            if (!superstar) continue;
            for (const Ptr<AbilityItem>& move : superstar->AbilitySet) {
                if (!move || !move->Form || move->Form->GetAbilityAssetBundle() || move->Form->AnimTrigger().empty()) continue;
                shouldLoadCount++;
                StartRoutine(AbilityData::LoadAbilityAssetBundleRoutine(move->Form, Bind(this, [](LoadingScreenController& self, const Ptr<Bundle>&, const Any&) { self.doneLoadingCount++; }), {}));
            }
        }
    if (MiscParams::Instance().IsBattleEnvEnable && NewbieModularFTUEController::IsModularFTUECompleted()) {
        shouldLoadCount++;
        StartRoutine(SpindleAssetBundleDownloader::Instance()->DownloadLoadArenaAssetBundle(Bind(this, &LoadingScreenController::PreloadDoneCallback)));
    }
    NOT_BUILT(); // models and victory animations
}

void LoadingScreenController::PreloadDoneCallback(const Ptr<Bundle>&) { doneLoadingCount++; }
