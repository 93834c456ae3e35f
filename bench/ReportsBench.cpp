/*
 * Times two kinds of analytics report on the thread that makes them. Each benchmark first brings a
 * game to its home, and ends without a measurement if that fails. The fixed 2000 rounds keep the
 * number of reports the same in each run.
 */
#include "analytics/LKAnalyticsTransaction.h"
#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "app/profile/PlayerReports.h"
#include "bench/BenchGame.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/rows/WrestlerData.h"
#include "superstars/SuperstarReports.h"

// What the makers hear costs the player's frames as little as it can: both reports of one coin, and the longest of all.
static void TellsOfACoin(benchmark::State& state)
{
    BenchGame game(state);
    if (!game.ReachesHome()) return;
    // Made once, so that only the report is timed and not the building of its reason.
    const auto why = LKAnalyticsTransaction::Make("battle", "PvE", ValueMap{{"context", "Q_HRB_001"}, {"battle_id", "1"}});
    for (auto _ : state) LKAnalyticsManager::TrackCurrencyTransaction("SoftCurrency", 1, 100, why);
}
BENCHMARK(TellsOfACoin)->Unit(benchmark::kMicrosecond)->Iterations(2000);

static void TellsHowASuperstarGrows(benchmark::State& state)
{
    using namespace LKAnalyticsManager;
    BenchGame game(state);
    if (!game.ReachesHome()) return;
    const WrestlerItem& superstar = *PlayerInfoScript::Resources().Wrestlers[0];
    const std::string group(superstar.Form->GroupID());
    // Abilities and stats are gathered anew each round, so their cost is part of the result.
    for (auto _ : state)
        TrackSuperstarProgression(group, GetAbilityData(superstar), 1, 1, GetPlayerStats(superstar), SuperStarProgressionType::DEFAULT);
    // Only shown beside the time; nothing here compares the two.
    state.counters["limit, us"] = 20;
}
BENCHMARK(TellsHowASuperstarGrows)->Unit(benchmark::kMicrosecond)->Iterations(2000);
