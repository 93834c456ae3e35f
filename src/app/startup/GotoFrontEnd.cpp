#include "app/startup/GotoFrontEnd.h"

#include "app/home/MainMenuController.h"
#include "app/profile/LKPlayerData.h"
#include "app/profile/LKPVEProgressionData.h"
#include "app/profile/PlayerInfoScript.h"
#include "app/startup/ICDisconnectIndicator.h"
#include "app/startup/LoadingScreenController.h"
#include "campaign/QuestData.h"
#include "engine/scene/Instantiate.h"
#include "engine/scene/Scene.h"
#include "engine/system/Clock.h"
#include "social/DeepLinkManager.h"

DESCRIBE(GotoFrontEnd) {}

using Location = SceneFlowManager::ReturnLocation;

void GotoFrontEnd::To(Location location, const std::string& info)
{
    if (s_running) return;
    SceneObject& object = SceneObject::Make("_GotoFrontEnd");
    SceneManager::KeepThroughLoads(object);
    s_running = object.AddComponent<GotoFrontEnd>();
    s_running->m_info = info;
    s_running->StartRoutine(s_running->DoToUIScreen(location));
}

void GotoFrontEnd::Reset() { s_running = nullptr; }

Routine GotoFrontEnd::DoToUIScreen(Location location)
{
    SceneFlowManager::LoadFrontEndScene();
    co_await NextFrame(); // until then, the loading screen could be that of the change before
    co_await Until([] { return bool(LoadingScreenController::Instance()); });
    LoadingScreenController::Instance()->SetLock(true);
    co_await Until([] { return bool(MainMenuController::Instance()); });
    const double end = Clock::Game() + populatedWaitDelay;
    const Ref<MainMenuController> home = MainMenuController::Instance();
    while (home && !home->isPopulated && Clock::Game() < end) co_await NextFrame();

    // Behind an error that needs an answer no menu opens.
    if (ICDisconnectIndicator::HasInstance() && ICDisconnectIndicator::Instance()->IsShowing()) location = Location::NotSet;
    if (DeepLinkManager::HasInstance()) {
        if (PrepareJump(location, m_info)) DeepLinkManager::Instance()->StartDeepLinkJump(true);
        co_await Until([] { return !DeepLinkManager::HasInstance() || !DeepLinkManager::Instance()->JumpActive; });
    }
    if (LoadingScreenController::HasInstance()) {
        LoadingScreenController::Instance()->SetLock(false);
        if (location == Location::MainMenu && m_info == "ForceMainMenuFocus" && home) home->FocusHome();
    }
    DestroySoon(&GetObject());
}

static void JumpToLastQuest(DeepLinkManager& router)
{
    const std::string& questId = PlayerInfoScript::Progress().LastActiveQuest;
    const Ptr<QuestData> quest = QuestDataManager::Instance().GetDataWithDifficulty(questId, PlayerInfoScript::Player().GameDifficulty);
    router.JumpToPvEChapter(
        quest ? quest->Chapter() : nullptr, questId, PlayerInfoScript::Player().SelectedDifficulty, /*openPreparation=*/false);
}

bool GotoFrontEnd::PrepareJump(Location location, const std::string& info)
{
    DeepLinkManager& router = *DeepLinkManager::Instance();
    switch (location) {
    case Location::Pvp: router.JumpToPvPTournament(""); return true;
    case Location::RosterID: router.JumpToSuperstar(info); return true;
    case Location::PvpPreMatch: router.JumpToPvPTournament(""); break;
    case Location::FightCardHub: JumpToLastQuest(router); break;
    case Location::FactionBoss: {
        const size_t slash = info.find('/');
        router.SetFactionBossDeeplinkData(info.substr(0, slash), slash == info.npos ? "" : info.substr(slash + 1));
        break;
    }
    case Location::FactionFeud:
    case Location::FactionFeudPrep:
    case Location::Invasion:
    case Location::InvasionCity:
    case Location::InvasionMapNode:
    case Location::InvasionFactionArena: break;
    default: return false;
    }
    SceneFlowManager::SetDeepLinkJumpLocation(location);
    return true;
}
