#include "app/profile/GameStateData.h"
#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "app/startup/SceneFlowManager.h"
#include "battle/session/BattleConnectionManager_R50.h"
#include "battle/session/BattleEventManager.h"
#include "battle/session/BattleMessages.h"
#include "battle/session/LKGame_R50.h"
#include "campaign/QuestData.h"
#include "core/InputLock.h"
#include "engine/scene/Scene.h"
#include "engine/system/App.h"
#include "engine/system/Clock.h"
#include "engine/system/Files.h"
#include "engine/system/Frame.h"
#include "localserver/LocalServer.h"
#include "net/SQSettings.h"
#include "ui/stack/UIManager.h"

#include <benchmark/benchmark.h>

template <class Condition>
static bool RunUntil(Condition holds)
{
    for (const double end = Clock::Real() + 60; !holds();) {
        if (Clock::Real() > end) return false;
        RunFrame();
    }
    return true;
}

// A frame of a battle in which both sides play by themselves, without the drawing: at most 2 ms.
static void RunningBattle(benchmark::State& state)
{
    LocalServer server;
    const std::string settings = Files::TemporaryFolder() + "/settings";
    server.WriteSettings(settings);
    Files::SetSettingsFolder(settings);
    SQSettings::Forget();
    App::Prepare();
    SceneManager::Load("SpindleStartUpScene");
    if (!RunUntil([] {
            return SceneManager::GetActive().GetName() == "FrontEndScene" && UIManager::Instance()->TopScreen() && !InputLock::IsLocked();
        }))
        return state.SkipWithError("The home does not come.");

    GameStateData& match = PlayerInfoScript::State();
    const Ptr<QuestData> quest = QuestDataManager::Instance().GetDatabase()[0];
    match.SetActiveQuest(quest, quest->Chapter());
    match.PlayerWrestlers[0] = PlayerInfoScript::Resources().Wrestlers[0];
    match.OpponentWrestlers[0] = PlayerInfoScript::Resources().Wrestlers[1];
    const Ref<BattleConnectionManager_R50> session = BattleConnectionManager_R50::Instance();
    bool isConnected = false;
    session->AddListener<ServerActions>({{ServerActions::Connected, BusHandler([&](const BusMessage&) { isConnected = true; })}});
    session->SendEventMessage(ServerActions::Connect, BattleConnectionManager_R50::BattleType::Pve);
    if (!RunUntil([&] { return isConnected; })) return state.SkipWithError("The battle does not begin.");
    SceneFlowManager::LoadBattleScene(true);
    const auto mayPlay = [&] {
        return session->isFinishedPlayerIntroAnim && session->queueActions.empty() && !session->isSendingMessage &&
               !BattleEventManager::Instance()->IsProcessingOrHasAnyActionsInQueue();
    };
    if (!RunUntil([] { return SceneFlowManager::IsCurrentSceneLoaded() && BattleEventManager::Instance(); }))
        return state.SkipWithError("The battle's scene does not come.");
    session->OnInitBattleDataDone();
    session->OnPlayIntroAnimDone();
    if (!RunUntil(mayPlay)) return state.SkipWithError("The battle does not start.");

    double longest = 0;
    for (auto _ : state) {
        if (mayPlay() && !LKGame_R50::Instance()->isMatchOver) session->SendEventMessage(UserActions::UseAutoPlay, std::string());
        const double start = Clock::Real();
        RunFrame();
        longest = std::max(longest, Clock::Real() - start);
    }
    state.counters["longest, ms"] = longest * 1000;
    SceneManager::EndAll();
}
BENCHMARK(RunningBattle)->Unit(benchmark::kMicrosecond)->Iterations(2000);
