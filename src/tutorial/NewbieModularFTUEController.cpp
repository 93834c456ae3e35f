#include "tutorial/NewbieModularFTUEController.h"

#include "app/profile/PlayerInfoScript.h"
#include "app/startup/SceneFlowManager.h"
#include "app/startup/SpindleStartUpScene.h"
#include "battle/hud/BattleHudControllerUI_R50.h"
#include "battle/session/LKGame_R50.h"
#include "core/ZQXLocalization.h"
#include "engine/core/NotBuilt.h"
#include "engine/system/Preferences.h"
#include "engine/ui/Canvas.h"
#include "ui/popups/SimplePopupController.h"

DESCRIBE(NewbieModularFTUEController) { TEMPLATE("Prefabs/NewbieModularFTUEController"); }
DESCRIBE(NewbieModularFTUEControllerLoader) { SCENE("SpindleStartUpScene", Lasting::ThroughLoads); }

Ref<NewbieModularFTUEController> NewbieModularFTUEController::Instance() { return NewbieModularFTUEControllerLoader::Find(); }

static void FinishFirstSteps() { PlayerInfoScript::Instance()->isDoneNewbieTutorial = true; } // for this session: the home needs it
static void GoHomeFromBattle()
{
    FinishFirstSteps();
    SceneFlowManager::LoadFrontEndScene();
}
static void GoHomeFromPicture()
{
    FinishFirstSteps();
    // The start's picture still covers everything: a loading screen below it would only show through as both fade.
    SceneFlowManager::LoadScene(SceneFlowManager::Scene::FrontEnd, /*bypass=*/true);
}

static void FetchHomeAndGo(void (*go)())
{
    SpindleStartUpScene& start = *SpindleStartUpScene::Instance();
    start.AssetBundleDoneCallback += go;
    start.SetAsyncStateForFTUE();
}

// Without its screen a match cannot be played. Then a beginner is told so and taken to the home.
static Routine SkipUnplayableBattle()
{
    co_await Until([] { return LKGame_R50::HasInstance(); });
    const Ref<BattleHudControllerUI_R50>& display = BattleHudControllerUI_R50::Instance();
    if (display && display->GetComponent<Canvas>()) co_return;
    SimplePopupController::Instance()->ShowMessage(
        ZQXLocalization::Get("!!HOME_COMING_SOON_TITLE"), ZQXLocalization::Get("!!START_NO_MATCH_YET"),
        [] { FetchHomeAndGo(&GoHomeFromPicture); }, ZQXLocalization::Get("!!START_LOOK_AROUND"),
        SimplePopupController::PopupPriority::Normal,
        /*ignoreBackButton=*/true);
}

bool NewbieModularFTUEController::IsModularFTUECompleted()
{
    return PlayerInfoScript::HasInstance() && PlayerInfoScript::Instance()->isDoneNewbieTutorial;
}
int NewbieModularFTUEController::LoadProgress() { return Preferences::GetInt("SAVE_PROGRESS_MODULAR_FTUE"); }
void NewbieModularFTUEController::CallModularFTUEAction(ModularFTUEAction condition, const std::string& parameter)
{
    if (condition == ModularFTUEAction::onButtonTap && parameter == "BTN_VICTORY_CONTINUE") return FetchHomeAndGo(&GoHomeFromBattle);
    NOT_BUILT();
}

void NewbieModularFTUEController::Populate(bool reportUI)
{
    NOT_BUILT();
    SpindleStartUpScene::Instance()->ActiveScene(true); // its first step is a battle
    StartRoutine(SkipUnplayableBattle());
}

bool NewbieModularFTUEController::ShouldNextBattleStep()
{
    NOT_BUILT();
    return true;
}
