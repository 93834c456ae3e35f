#include "tutorial/NewbieModularFTUEController.h"

#include "app/profile/PlayerInfoScript.h"
#include "app/startup/SceneFlowManager.h"
#include "app/startup/SpindleStartUpScene.h"
#include "battle/session/LKGame_R50.h"
#include "core/ZQXLocalization.h"
#include "engine/core/NotBuilt.h"
#include "engine/system/Preferences.h"
#include "ui/popups/SimplePopupController.h"

DESCRIBE(NewbieModularFTUEController) { TEMPLATE("Prefabs/NewbieModularFTUEController"); }
DESCRIBE(NewbieModularFTUEControllerLoader) { SCENE("SpindleStartUpScene", Lasting::ThroughLoads); }

Ref<NewbieModularFTUEController> NewbieModularFTUEController::Instance() { return NewbieModularFTUEControllerLoader::Find(); }

static void GoHome()
{
    PlayerInfoScript::Instance()->isDoneNewbieTutorial = true; // for this session: the home asks the server for nothing before
    // The start's picture still covers everything: a loading screen below it would only show through as both fade.
    SceneFlowManager::LoadScene(SceneFlowManager::Scene::FrontEnd, /*bypass=*/true);
}

static void FetchHomeAndGo()
{
    SpindleStartUpScene& start = *SpindleStartUpScene::Instance();
    start.AssetBundleDoneCallback += &GoHome;
    start.SetAsyncStateForFTUE();
}

// Until matches can be played, a beginner is told so and taken to the home.
static Routine SkipFirstBattle()
{
    co_await Until([] { return LKGame_R50::HasInstance(); });
    SimplePopupController::Instance()->ShowMessage(ZQXLocalization::Get("!!HOME_COMING_SOON_TITLE"),
        ZQXLocalization::Get("!!START_NO_MATCH_YET"), &FetchHomeAndGo, ZQXLocalization::Get("!!START_LOOK_AROUND"),
        SimplePopupController::PopupPriority::Normal,
        /*ignoreBackButton=*/true);
}

bool NewbieModularFTUEController::IsModularFTUECompleted()
{
    return PlayerInfoScript::HasInstance() && PlayerInfoScript::Instance()->isDoneNewbieTutorial;
}
int NewbieModularFTUEController::LoadProgress() { return Preferences::GetInt("SAVE_PROGRESS_MODULAR_FTUE"); }
void NewbieModularFTUEController::CallModularFTUEAction(ModularFTUEAction condition, const std::string& parameter) { NOT_BUILT(); }
void NewbieModularFTUEController::Populate(bool reportUI)
{
    NOT_BUILT();
    SpindleStartUpScene::Instance()->ActiveScene(true); // its first step is a battle
    StartRoutine(SkipFirstBattle());
}

bool NewbieModularFTUEController::ShouldNextBattleStep()
{
    NOT_BUILT();
    return true;
}
