#include "app/profile/GameStateData.h"
#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "app/startup/SceneFlowManager.h"
#include "battle/session/BattleConnectionManager_R50.h"
#include "battle/session/BattleEventManager.h"
#include "battle/session/BattleMessages.h"
#include "battle/session/LKGame_R50.h"
#include "campaign/QuestData.h"
#include "campaign/QuestLoadoutData.h"
#include "core/InputLock.h"
#include "engine/core/Worker.h"
#include "engine/net/Traffic.h"
#include "engine/render/Drawing.h"
#include "engine/scene/Scene.h"
#include "engine/system/App.h"
#include "engine/system/Clock.h"
#include "engine/system/Files.h"
#include "engine/system/Frame.h"
#include "localserver/LocalServer.h"
#include "net/SQSettings.h"
#include "superstars/model/WrestlerItem.h"
#include "ui/stack/UIManager.h"

#include <benchmark/benchmark.h>

#include <algorithm>
#include <ctime>

// Processor time of this thread in ms, so that others may work beside it.
static double OwnTime()
{
    timespec now{};
    clock_gettime(CLOCK_THREAD_CPUTIME_ID, &now);
    return double(now.tv_sec) * 1000 + double(now.tv_nsec) / 1e6;
}

static constexpr int kMany = 16; // steps at once, one for each gem that moves

// A frame of 1/60 s, which begins when network and workers have done their part. Answers its own time.
static double RunSettledFrame()
{
    constexpr timespec kNap{0, 50'000};
    while (Traffic::IsMoving() || Worker::IsAnyBusy()) nanosleep(&kNap, nullptr);
    const double start = OwnTime();
    RunFrame();
    return OwnTime() - start;
}

template <class Condition>
static bool RunUntil(Condition holds)
{
    for (const double end = Clock::Real() + 60; !holds(); RunSettledFrame())
        if (Clock::Real() > end) return false;
    return true;
}

// A match in which both sides play by themselves. The way to a usable board may take 500 ms of this thread; then a frame may take
// 2 ms, also the longest, and 12 ms with the drawing while many gems fall.
static void WholeMatch(benchmark::State& state)
{
    const bool isDrawn = state.range(0);
    Clock::StepBy(1 / 60.0);
    LocalServer server;
    const std::string settings = Files::TemporaryFolder() + "/settings";
    server.WriteSettings(settings);
    Files::SetSettingsFolder(settings);
    SQSettings::Forget();
    if (isDrawn) App::Start({.headless = true});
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
    match.OpponentWrestlers[0] = New<WrestlerItem>(*quest->SetLoadout(), 1.0);
    const Ref<BattleConnectionManager_R50> session = BattleConnectionManager_R50::Instance();
    session->AddListener<ServerActions>(
        {{ServerActions::Connected, BusHandler([](const BusMessage&) { SceneFlowManager::LoadBattleScene(true); })}});
    server.NextBattle(R"({"seed": 7})");
    session->SendEventMessage(ServerActions::Connect, BattleConnectionManager_R50::BattleType::Pve);
    const auto mayPlay = [&] {
        return session->IsBattleRunning() && session->isFinishedPlayerIntroAnim && session->queueActions.empty() &&
               !session->isSendingMessage && !BattleEventManager::Instance()->IsProcessingOrHasAnyActionsInQueue();
    };
    double start = 0;
    for (const double end = Clock::Real() + 60; !mayPlay() && Clock::Real() < end;) start += RunSettledFrame();
    if (!mayPlay()) return state.SkipWithError("The battle does not start.");
    state.counters["start, ms"] = start;

    double longest = 0, falling = 0;
    int fallingFrames = 0;
    for (auto _ : state) {
        if (mayPlay() && !LKGame_R50::Instance()->isMatchOver) session->SendEventMessage(UserActions::UseAutoPlay, std::string());
        double time = RunSettledFrame();
        if (isDrawn) {
            const double before = OwnTime();
            Drawing::DrawAnew();
            time += OwnTime() - before;
        }
        if (BattleEventManager::Instance()->CurrentSteps().Count() >= kMany) {
            falling += time;
            ++fallingFrames;
        }
        longest = std::max(longest, time);
        state.SetIterationTime(time / 1000);
    }
    state.counters["longest, ms"] = longest;
    if (fallingFrames > 0) state.counters["many gems, ms"] = falling / fallingFrames;
    SceneManager::EndAll();
}
BENCHMARK(WholeMatch)->ArgName("drawn")->Arg(0)->Arg(1)->Unit(benchmark::kMillisecond)->Iterations(3600)->UseManualTime();
