#include "app/profile/GameStateData.h"
#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "app/startup/SceneFlowManager.h"
#include "battle/results/PostMatchController_r16.h"
#include "battle/results/PostMatchPanelLoader.h"
#include "battle/session/BattleConnectionManager_R50.h"
#include "battle/session/BattleEventManager.h"
#include "battle/session/BattleMessages.h"
#include "battle/session/LKGame_R50.h"
#include "bench/BenchGame.h"
#include "campaign/QuestData.h"
#include "campaign/QuestLoadoutData.h"
#include "engine/render/Drawing.h"
#include "superstars/model/WrestlerItem.h"
#include "ui/stack/UIManager.h"

#include <algorithm>

static constexpr int kMany = 16; // steps at once, one for each gem that moves

static bool MayPlay()
{
    const Ref<BattleConnectionManager_R50> session = BattleConnectionManager_R50::Instance();
    return session->IsBattleRunning() && session->isFinishedPlayerIntroAnim && session->queueActions.empty() &&
           !session->isSendingMessage && !BattleEventManager::Instance()->IsProcessingOrHasAnyActionsInQueue();
}
static void PlayByItself()
{
    if (MayPlay() && !LKGame_R50::Instance()->isMatchOver)
        BattleConnectionManager_R50::Instance()->SendEventMessage(UserActions::UseAutoPlay, std::string());
}

// The first match of the campaign, up to a usable board; `setup` as in BattleSetup.h. False when it does not come.
static bool BeginMatch(benchmark::State& state, BenchGame& game, const std::string& setup, bool isDrawn = false)
{
    Clock::StepBy(1 / 60.0);
    if (!game.ReachesHome(isDrawn)) return false;

    GameStateData& match = PlayerInfoScript::State();
    const Ptr<QuestData> quest = QuestDataManager::Instance().GetDatabase()[0];
    match.SetActiveQuest(quest, quest->Chapter());
    match.PlayerWrestlers[0] = PlayerInfoScript::Resources().Wrestlers[0];
    match.OpponentWrestlers[0] = New<WrestlerItem>(*quest->SetLoadout(), 1.0);
    const Ref<BattleConnectionManager_R50> session = BattleConnectionManager_R50::Instance();
    session->AddListener<ServerActions>(
        {{ServerActions::Connected, BusHandler([](const BusMessage&) { SceneFlowManager::LoadBattleScene(true); })}});
    game.server.NextBattle(setup);
    session->SendEventMessage(ServerActions::Connect, BattleConnectionManager_R50::BattleType::Pve);
    double start = 0;
    for (const double end = Clock::Real() + 120; !MayPlay() && Clock::Real() < end;) {
        start += RunSettledFrame();
        if (isDrawn) Drawing::DrawAnew(); // pictures come as they do behind the cover
    }
    if (!MayPlay()) state.SkipWithError("The battle does not start.");
    state.counters["start, ms"] = start;
    return MayPlay();
}

// A match in which both sides play by themselves. The way to a usable board may take 500 ms of this thread; then a frame may take
// 2 ms, also the longest, and 12 ms with the drawing while many gems fall.
static void WholeMatch(benchmark::State& state)
{
    const bool isDrawn = state.range(0);
    BenchGame game(state);
    if (!BeginMatch(state, game, R"({"seed": 7})", isDrawn)) return;

    double longest = 0, falling = 0;
    int fallingFrames = 0;
    for (auto _ : state) {
        PlayByItself();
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
}
BENCHMARK(WholeMatch)->ArgName("drawn")->Arg(0)->Arg(1)->Unit(benchmark::kMillisecond)->Iterations(3600)->UseManualTime();

// From the winner's last pose to the panel with the result, when the server has answered long before: at most 300 ms.
static void ResultsOfMatch(benchmark::State& state)
{
    BenchGame game(state);
    if (!BeginMatch(state, game, R"({"seed": 7, "health": [100, 1]})")) return;
    const auto stands = [] {
        const Ref<PostMatchPanelLoader>& loader = PostMatchPanelLoader::Instance();
        return loader && loader->theController && loader->theController->currFlow;
    };
    double time = 0;
    for (const double end = Clock::Real() + 120; !stands() && Clock::Real() < end;) {
        PlayByItself();
        time = RunSettledFrame(); // only the last one counts: it makes the panel
    }
    if (!stands()) return state.SkipWithError("The match does not end.");
    for (auto _ : state) {
        for (int i = 0; i < 3; ++i) time += RunSettledFrame(); // laid out and filled
        state.SetIterationTime(time / 1000);
    }
}
BENCHMARK(ResultsOfMatch)->Unit(benchmark::kMillisecond)->Iterations(1)->UseManualTime();
