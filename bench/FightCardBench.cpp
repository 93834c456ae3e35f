/*
 * Times how long LineUpFilling::Plan takes for a roster brought up to 400 wrestlers and a line-up
 * of two slot templates. Roster and line-up are built once before the timed loop, so only the
 * planning is measured.
 */
#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "bench/BenchGame.h"
#include "pvp/cards/FightCardSlotTemplateData.h"
#include "pvp/LineUpFilling.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/rows/WrestlerData.h"

static constexpr int kOwned = 400;

// One tap finds the best team for the five places of the gala: at most 10 ms.
static void FillLineUp(benchmark::State& state)
{
    BenchGame game(state);
    if (!game.ReachesHome()) return;
    List<Ptr<WrestlerItem>> roster = PlayerInfoScript::Resources().Wrestlers;
    const List<Ptr<WrestlerData>>& rows = WrestlerDataManager::Instance().GetDatabase();
    for (int i = 0; roster.Count() < kOwned; ++i) {
        // Steps of 7 mix the rows and the remainder wraps them: with 10 rows, i = 0, 1, 2 takes
        // rows 0, 7, 4.
        const auto superstar = New<WrestlerItem>(rows[size_t(i * 7) % rows.size()], 0);
        superstar->SetWrestlerLevel(1 + i % 30, 0);
        superstar->CurrentHP = superstar->HP();
        roster.Add(superstar);
    }
    FightCardSlotTemplateDataManager& slots = FightCardSlotTemplateDataManager::Instance();
    const CardLineUp lineup({slots.GetData("Slots_Anybody"), slots.GetData("Slots_Red")});
    for (auto _ : state) benchmark::DoNotOptimize(LineUpFilling::Plan(lineup, roster));
}
BENCHMARK(FillLineUp)->Unit(benchmark::kMillisecond);
