#include "app/home/MainMenuController.h"
#include "app/profile/GameStateData.h"
#include "app/profile/LKPlayerData.h"
#include "app/profile/PlayerInfoScript.h"
#include "battle/results/PostMatchController_r16.h"
#include "battle/results/PostMatchPanelLoader.h"
#include "battle/session/BattleConnectionManager_R50.h"
#include "battle/session/BattleEventManager.h"
#include "battle/session/BattleMessages.h"
#include "battle/session/LKGame_R50.h"
#include "bench/BenchGame.h"
#include "campaign/QuestData.h"
#include "engine/render/Drawing.h"
#include "tests/support/BossPractice.h"
#include "ui/stack/UIManager.h"

#include <algorithm>
#include <numeric>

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

namespace {
enum class From { Campaign, Book, Boss }; // books are the server's: it opens a chapter for whoever enters
struct Kind {
    const char* name;
    From from;
    const char* quest = "";
};
constexpr Kind kKinds[] = {
    {"OneAgainstOne", From::Campaign, "Q_QXN_002"},
    {"TagTeam", From::Campaign, "Q_QXN_005"},
    {"ChangedGems", From::Campaign, "Q_HRB_001"},
    {"Hardcore", From::Campaign, "Q_MKT_004"},
    {"Survival", From::Campaign, "Q_RLW_002"},
    {"Gauntlet", From::Campaign, "Q_RLW_006"},
    {"ThreeASide", From::Campaign, "Q_RLW_008"},
    {"TripleThreat", From::Campaign, "Q_STD_002"},
    {"FourWay", From::Campaign, "Q_STD_006"},
    {"ForPoints", From::Book, "Q_CUP_001"},
    {"AgainstTheClock", From::Book, "Q_HGL_001"},
    {"Boss", From::Boss},
};
} // namespace

// Up to the request for the match.
static bool Request(BenchGame& game, const Kind& kind)
{
    if (kind.from == From::Boss) return BeginBossPractice(), true;
    for (bool& isOff : PlayerInfoScript::Player().DisableWarnings) isOff = true;
    if (kind.from == From::Campaign) {
        const Ptr<QuestData> quest = QuestDataManager::Instance().GetData(kind.quest);
        PlayerInfoScript::State().SetActiveQuest(quest, quest->Chapter());
        UIManager::Instance()->QueuePush("frontEnd_event");
    } else {
        const Ref<MainMenuController> home = MainMenuController::Instance();
        home->StartRoutine(home->GoToMapDirectlyAfterBattle(kind.quest, /*openPreparation=*/true));
    }
    return game.Press("Foot/Buttons/Fight");
}

// From the home to a usable board; `setup` as in BattleSetup.h. False when it does not come.
static bool BeginMatch(benchmark::State& state, BenchGame& game, const Kind& kind, const std::string& setup, bool isDrawn = false)
{
    Clock::StepBy(1 / 60.0);
    if (!game.ReachesHome(isDrawn) || !game.RunUntil(BenchGame::IsHomeAtRest, "The home does not come to rest.")) return false;
    for (int i = 0; i < 60; ++i) RunSettledFrame(); // until the server's books have come
    game.server.NextBattle(setup);
    if (!Request(game, kind)) return false;
    double start = 0;
    for (const double end = Clock::Real() + 120; !MayPlay() && Clock::Real() < end;) {
        start += RunSettledFrame();
        if (isDrawn) Drawing::DrawAnew(); // pictures come as they do behind the cover
    }
    if (!MayPlay()) state.SkipWithError("The battle does not start.");
    state.counters["start, ms"] = start;
    return MayPlay();
}

// A whole match at the highest battle speed, in which both sides play by themselves. The way to a usable board may take 500 ms of
// this thread; then a frame may take 2 ms, also the longest, and 12 ms with the drawing.
static void WholeMatch(benchmark::State& state, const Kind& kind, bool isDrawn)
{
    constexpr int kMostFrames = 3600;
    BenchGame game(state);
    if (!BeginMatch(state, game, kind, R"({"seed": 7})", isDrawn)) return;
    LKGame_R50::Instance()->ChangeSpeed(2);

    std::vector<double> times;
    for (auto _ : state) {
        while (int(times.size()) < kMostFrames && !LKGame_R50::Instance()->isMatchOver) {
            PlayByItself();
            times.push_back(RunSettledFrame());
            if (!isDrawn) continue;
            const double before = OwnTime();
            Drawing::DrawAnew();
            times.back() += OwnTime() - before;
        }
        state.SetIterationTime(std::accumulate(times.begin(), times.end(), 0.0) / double(times.size()) / 1000);
    }
    std::ranges::sort(times);
    state.counters["frames"] = double(times.size());
    state.counters["99 %, ms"] = times[times.size() * 99 / 100];
    state.counters["longest, ms"] = times.back();
}
static const bool s_added = [] {
    for (const Kind& kind : kKinds)
        for (const bool isDrawn : {false, true})
            benchmark::RegisterBenchmark((std::string("WholeMatch/") + kind.name + (isDrawn ? "/drawn" : "/own")).c_str(),
                [&kind, isDrawn](benchmark::State& state) { WholeMatch(state, kind, isDrawn); })
                ->Unit(benchmark::kMillisecond)
                ->Iterations(1)
                ->UseManualTime();
    return true;
}();

// From the winner's last pose to the panel with the result, when the server has answered long before: at most 300 ms.
static void ResultsOfMatch(benchmark::State& state)
{
    BenchGame game(state);
    if (!BeginMatch(state, game, kKinds[0], R"({"seed": 7, "health": [100, 1]})")) return;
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
