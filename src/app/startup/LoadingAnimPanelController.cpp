#include "app/startup/LoadingAnimPanelController.h"

#include "app/home/MainMenuController.h"
#include "app/startup/CoverCamera.h"
#include "app/startup/SceneFlowManager.h"
#include "app/startup/SpindleSceneManager.h"
#include "app/startup/SpindleSessionManager.h"
#include "app/startup/TemplateLoaders.h"
#include "battle/hud/BattleHudControllerUI_R50.h"
#include "core/Follow.h"
#include "core/OptionalFields.h"
#include "core/ZQXLocalization.h"
#include "engine/core/Text.h"
#include "engine/ui/Text.h"
#include "net/Player.h"
#include "tutorial/NewbieModularFTUEController.h"
#include "ui/TemplateParts.h"
#include "ui/text/ZQXText.h"
#include "ui/tweens/UITweenController.h"

DESCRIBE(LoadingAnimPanelController)
{
    TEMPLATE("Prefabs/R43_UI_Preload_LoadingAnimation");
    FIELDS(ShowTween, HideTween, legalCopyText, tosText, tosLinks)
    OPTIONAL_FIELDS(tosTextKey)
}

Ref<LoadingAnimPanelController> LoadingAnimPanelController::Instance() { return LoadingAnimPanelLoader::Find(); }

static bool IsPastFirstBattle()
{
    return NewbieModularFTUEController::IsModularFTUECompleted() || NewbieModularFTUEController::LoadProgress() > 0 ||
           !SceneFlowManager::InBattleScene();
}

void LoadingAnimPanelController::OnEnabled() { Follow(this, SceneManager::onSceneLoaded, &LoadingAnimPanelController::OnSceneLoaded); }

void LoadingAnimPanelController::OnFirstFrame()
{
    if (EqualIgnoringCase(SceneManager::GetActive().GetName(), SpindleSceneManager::START_UP_SCENE)) {
        isFirstShow = !m_showing;
        ShowAnimPanel();
    }
    firstFTUEBattleLoaded = false;
}

void LoadingAnimPanelController::ShowAnimPanel()
{
    if (tosText) tosText->GetObject().SetActive(false);
    if (tosLinks) tosLinks->SetActive(false);
    if (!std::exchange(s_isTosShown, true)) m_terms = StartRoutine(ShowTerms());
    if (legalCopyText) legalCopyText->SetText(ZQXLocalization::Get("!!R48_GVX_LEGAL_TEXT"));
    if (!std::exchange(m_showing, true) && ShowTween)
        ShowTween->PlayWithCallback(isFirstShow ? Bind(this, &LoadingAnimPanelController::OnShown) : Callback<>());
    ShowByCoverCamera(*this, CoverLayers::WithServerLoading);
}

void LoadingAnimPanelController::OnShown()
{
    isFirstShow = false;
    if (BattleHudControllerUI_R50::HasInstance() || MainMenuController::HasInstance()) DestroyAnimPanel();
}

void LoadingAnimPanelController::OnSceneLoaded(Ref<Scene> scene, LoadMode)
{
    // The name may begin with the quality of the device.
    const auto is = [&](SceneFlowManager::Scene place) { return scene->GetName().ends_with(SceneFlowManager::GetNameFromScene(place)); };
    firstFTUEBattleLoaded = IsPastFirstBattle(); // in that battle the panel stays until the entrance
    if (is(SceneFlowManager::Scene::FrontEnd) || is(SceneFlowManager::Scene::Battle)) DestroyAnimPanel();
    else ShowByCoverCamera(*this, CoverLayers::WithServerLoading);
}

void LoadingAnimPanelController::DestroyAnimPanel()
{
    if (!m_showing || isFirstShow || m_isHiding || !firstFTUEBattleLoaded) return;
    std::exchange(m_terms, nullptr).Stop();
    m_isHiding = true;
    PlayTween(HideTween, Bind(this, &LoadingAnimPanelController::OnHidden));
}

void LoadingAnimPanelController::OnHidden()
{
    m_isHiding = m_showing = false;
    DisableCoverCamera(*this);
}

void LoadingAnimPanelController::DestroyFirstBattleFTUEAnim()
{
    firstFTUEBattleLoaded = true;
    DestroyAnimPanel();
}

Routine LoadingAnimPanelController::ShowTerms()
{
    co_await Until([] { return SpindleSessionManager::HasInstance() && SpindleSessionManager::Instance()->IsLoggedin(); });
    const bool isComplete = NewbieModularFTUEController::IsModularFTUECompleted();
    co_await Until([this] { return ZQXLocalization::Get(tosTextKey) != tosTextKey; }); // until the texts are there
    const bool hasBegun = NewbieModularFTUEController::LoadProgress() > 0 && !SpindleSessionManager::Instance()->ThePlayer->isNew;
    if (!isComplete && !hasBegun) co_return; // a new player agrees to them on the start screen
    if (tosText) {
        tosText->GetObject().GetOrAddComponent<ZQXTextLockSize>();
        tosText->GetObject().SetActive(true);
        tosText->SetText(ZQXLocalization::Get(tosTextKey));
    }
    if (tosLinks) tosLinks->SetActive(true);
}
