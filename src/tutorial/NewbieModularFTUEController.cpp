#include "tutorial/NewbieModularFTUEController.h"

#include "app/profile/PlayerInfoScript.h"
#include "app/startup/SceneFlowManager.h"
#include "app/startup/SpindleStartUpScene.h"
#include "engine/core/NotBuilt.h"
#include "engine/system/Preferences.h"

DESCRIBE(NewbieModularFTUEController) { TEMPLATE("Prefabs/NewbieModularFTUEController"); }
DESCRIBE(NewbieModularFTUEControllerLoader) { SCENE("SpindleStartUpScene", Lasting::ThroughLoads); }

Ref<NewbieModularFTUEController> NewbieModularFTUEController::Instance() { return NewbieModularFTUEControllerLoader::Find(); }

static void GoHome()
{
    PlayerInfoScript::Instance()->isDoneNewbieTutorial = true; // for this session: the home asks the server for nothing before
    SceneFlowManager::LoadFrontEndScene();
}

static void FetchHomeAndGo()
{
    SpindleStartUpScene& start = *SpindleStartUpScene::Instance();
    start.AssetBundleDoneCallback += &GoHome;
    start.SetAsyncStateForFTUE();
}

bool NewbieModularFTUEController::IsModularFTUECompleted()
{
    return PlayerInfoScript::HasInstance() && PlayerInfoScript::Instance()->isDoneNewbieTutorial;
}
int NewbieModularFTUEController::LoadProgress() { return Preferences::GetInt("SAVE_PROGRESS_MODULAR_FTUE"); }
void NewbieModularFTUEController::CallModularFTUEAction(ModularFTUEAction condition, const std::string& parameter)
{
    if (condition == ModularFTUEAction::onButtonTap && parameter == "BTN_VICTORY_CONTINUE") return FetchHomeAndGo();
    NOT_BUILT();
}

void NewbieModularFTUEController::Populate(bool reportUI)
{
    NOT_BUILT();
    SpindleStartUpScene::Instance()->ActiveScene(true); // its first step is a battle
}

bool NewbieModularFTUEController::ShouldNextBattleStep()
{
    NOT_BUILT();
    return true;
}

bool NewbieModularFTUEController::ShouldSavePVERewards(const std::string&) const
{
    NOT_BUILT();
    return false;
}
void NewbieModularFTUEController::SavePVERewards(const std::string&, const std::string&, int) { NOT_BUILT(); }

void NewbieModularFTUEController::SetWrestlerLevelUpdatedStatus() { NOT_BUILT(); }
