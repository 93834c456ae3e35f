#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "bench/BenchGame.h"
#include "engine/system/Frame.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/roster/RosterInventoryController.h"
#include "superstars/rows/WrestlerData.h"
#include "ui/lists/MultiViewScrollerController.h"
#include "ui/stack/UIManager.h"

static constexpr int kSuperstars = 600;

// The roster of somebody who owns six hundred superstars, on top of the home. None when it does not come.
static Ref<RosterInventoryController> OpenLargeRoster(BenchGame& game)
{
    if (!game.ReachesHome()) return nullptr;

    List<Ptr<WrestlerItem>>& owned = PlayerInfoScript::Resources().Wrestlers;
    const List<Ptr<WrestlerData>>& rows = WrestlerDataManager::Instance().GetDatabase();
    for (int i = 0; owned.Count() < kSuperstars; ++i) {
        const auto superstar = New<WrestlerItem>(rows[size_t(i * 7) % rows.size()], 0);
        superstar->SetWrestlerLevel(1 + i % 30, 0);
        superstar->IsPlayerOwned = true;
        superstar->UniqueId = 100000 + i;
        owned.Add(superstar);
    }
    UIManager::Instance()->QueuePush("frontEnd_roster_default");
    const auto roster = [] { return UIManager::Instance()->TryGetScreen<RosterInventoryController>(); };
    const auto stands = [&] { return roster() && UIManager::Instance()->TopScreen() == roster() && UIManager::Instance()->IsIdle(); };
    if (!game.RunUntil(stands, "The roster does not come.")) return nullptr;
    for (int i = 0; i < 120; ++i) RunFrame(); // portraits come one by one
    return roster();
}

// What opening, sorting and each return from a superstar's page do.
static void FillRoster(benchmark::State& state)
{
    BenchGame game(state);
    if (const Ref<RosterInventoryController> roster = OpenLargeRoster(game))
        for (auto _ : state) roster->Populate();
}
BENCHMARK(FillRoster)->Unit(benchmark::kMillisecond);

// A frame in which the list moves by a finger's width, without drawing it.
static void ScrollRoster(benchmark::State& state)
{
    BenchGame game(state);
    if (const Ref<RosterInventoryController> roster = OpenLargeRoster(game)) {
        float position = 0;
        for (auto _ : state) {
            position = position > 20000 ? 0 : position + 40;
            roster->ScrollToPos(position);
            RunFrame();
        }
    }
}
BENCHMARK(ScrollRoster)->Unit(benchmark::kMicrosecond);

// All frames from a tap on a superstar until the page stands, without drawing them: at most 10 ms.
static void OpenSuperstar(benchmark::State& state)
{
    BenchGame game(state);
    if (OpenLargeRoster(game)) {
        UIManager& screens = *UIManager::Instance();
        Clock::StepBy(1 / 60.0);
        size_t place = 0;
        for (auto _ : state) {
            const Ptr<WrestlerItem> superstar = PlayerInfoScript::Resources().Wrestlers[place++ % 40];
            screens.QueuePush("frontEnd_roster_ss", New<ScreenInfo>(ScreenInfo{{"wrestler", superstar}}));
            game.Settle();
            state.PauseTiming();
            screens.QueuePop();
            game.Settle();
            for (int i = 0; i < 60; ++i) RunFrame();
            state.ResumeTiming();
        }
        Clock::StepBy(0);
    }
}
BENCHMARK(OpenSuperstar)->Unit(benchmark::kMillisecond)->Iterations(40);
