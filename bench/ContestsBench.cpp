/*
 * Measures the ranks of a contest and the search for a superstar's contests. OpenRanks brings the
 * game to its home, opens the leaderboard of the first contest in the database and hands back the
 * screen, or null after a failure that the benchmark already knows of. The two benchmarks of the
 * ranks then fill the list with made-up places; the search needs only the home.
 */
#include "bench/BenchGame.h"
#include "engine/system/Frame.h"
#include "events/contests/RBEEventData.h"
#include "events/contests/RBELeaderboard.h"
#include "events/contests/RBELeaderboardController_R44.h"
#include "events/contests/superstars/CSSManager_R44.h"
#include "superstars/rows/WrestlerData.h"
#include "ui/lists/RankingList.h"
#include "ui/stack/UIManager.h"

static List<RBELeaderboardTileScript::Line> AHundredPlaces()
{
    List<RBELeaderboardTileScript::Line> lines;
    for (int i = 0; i < 100; ++i) {
        const auto entry = New<RBEEntry>();
        entry->UserName = "Player " + std::to_string(i);
        entry->AllianceName = "Garage Bouncers";
        // Ranks count up from 1 while scores fall: i = 0 is rank 1 with 10000, i = 99 is rank 100
        // with 9901.
        entry->Rank = i + 1;
        entry->Score = 10000 - i;
        lines.Add({entry});
    }
    return lines;
}

static Ref<RBELeaderboardController_R44> OpenRanks(BenchGame& game)
{
    if (!game.ReachesHome()) return nullptr;
    RBELeaderboardController_R44::Open(RBEEventDataManager::Instance().GetDatabase()[0]);
    const auto screen = [] { return UIManager::Instance()->TryGetScreen<RBELeaderboardController_R44>(); };
    if (!game.RunUntil([&] { return screen() && UIManager::Instance()->IsIdle(); }, "The ranks do not come.")) return nullptr;
    // 60 frames more, so that what the opening leaves behind stays out of the timing.
    for (int i = 0; i < 60; ++i) RunFrame();
    return screen();
}

// A hundred ranks, until they stand there.
static void ShowRanksOfContest(benchmark::State& state)
{
    BenchGame game(state);
    const auto lines = AHundredPlaces();
    // screen lives only within the if, so it is released before game ends the scenes.
    if (const Ref<RBELeaderboardController_R44> screen = OpenRanks(game))
        for (auto _ : state) {
            screen->ranking->ShowPlaces(lines, &RBELeaderboardTileScript::Show);
            RunFrame();
        }
}
BENCHMARK(ShowRanksOfContest)->Unit(benchmark::kMillisecond);

// A frame in which they move by some rows.
static void ScrollRanksOfContest(benchmark::State& state)
{
    BenchGame game(state);
    if (const Ref<RBELeaderboardController_R44> screen = OpenRanks(game)) {
        screen->ranking->ShowPlaces(AHundredPlaces(), &RBELeaderboardTileScript::Show);
        int place = 0;
        for (auto _ : state) {
            // Goes through 1 to 89, then back to 0, so one frame in ninety jumps across most of
            // the list.
            screen->ranking->MoveTo(place = (place + 1) % 90);
            RunFrame();
        }
    }
}
BENCHMARK(ScrollRanksOfContest)->Unit(benchmark::kMillisecond);

// Lists of superstars ask it for each.
static void FindContestsOfSuperstar(benchmark::State& state)
{
    BenchGame game(state);
    if (!game.ReachesHome()) return;
    const List<Ptr<WrestlerData>>& superstars = WrestlerDataManager::Instance().GetDatabase();
    size_t next = 0;
    // Starts again at the first superstar after the last. The database must not be empty, as its
    // size is the divisor.
    for (auto _ : state) benchmark::DoNotOptimize(CSSManager_R44::GetRBEEventsForCSS(*superstars[next++ % superstars.size()]));
}
BENCHMARK(FindContestsOfSuperstar)->Unit(benchmark::kNanosecond);
