#include "app/profile/PlayerInfoScript.h"
#include "bench/BenchGame.h"
#include "engine/core/Json.h"
#include "engine/system/Frame.h"
#include "items/belts/BeltItem_R39.h"
#include "items/belts/BeltRuneManager_R39.h"
#include "items/belts/plates/RuneFilterManager_R48.h"
#include "items/belts/plates/RuneInventoryScreen_R39.h"
#include "items/belts/plates/RuneItem_R39.h"
#include "ui/stack/UIManager.h"

static constexpr int kRunes = 1000;

// The home of somebody who owns a thousand runes of all kinds. False when it does not come.
static bool OpenHome(BenchGame& game)
{
    const auto& holdings = [] { return BeltRuneManager_R39::GetBeltRuneManager(); };
    const auto isReady = [&] { return BenchGame::IsHomeAtRest() && !holdings()->runeDict.empty(); };
    if (!game.ReachesHome() || !game.RunUntil(isReady, "The home with its runes does not come.")) return false;
    List<Value> kinds;
    for (const Ptr<RuneItem_R39>& rune : holdings()->GetRune(RuneType::Buff)) kinds.Add(rune->SerializeDataToDict());
    for (int i = 0; holdings()->runeDict.Count() < kRunes; ++i) {
        const Value record = Json::Parse(Json::Write(kinds[size_t(i) % kinds.size()]));
        record.Set("ID", "more-" + std::to_string(i));
        record.Set("Level", 1 + i % 15);
        holdings()->AddDebugRuneItem(New<RuneItem_R39>(record));
    }
    for (const BeltTutorial told : All<BeltTutorial>()) BeltRuneManager_R39::SetTutorialActived(told);
    return true;
}

static void PushRunes()
{
    const Ptr<BeltItem_R39> belt = BeltRuneManager_R39::GetBeltRuneManager()->GetBeltItemById("belt-2");
    UIManager::Instance()->QueuePush("frontEnd_rune_inventory", New<ScreenInfo>(ScreenInfo{{RuneInventoryScreen_R39::BELT_KEY, belt}}));
}

// All frames from the push until the inventory stands, without drawing them: at most 20 ms.
static void OpenRunes(benchmark::State& state)
{
    BenchGame game(state);
    if (OpenHome(game)) {
        Clock::StepBy(1 / 60.0);
        for (auto _ : state) {
            PushRunes();
            game.Settle();
            state.PauseTiming();
            UIManager::Instance()->QueuePop();
            game.Settle();
            for (int i = 0; i < 30; ++i) RunFrame();
            state.ResumeTiming();
        }
        Clock::StepBy(0);
    }
}
BENCHMARK(OpenRunes)->Unit(benchmark::kMillisecond)->Iterations(30);

// What each filter, each fold and each change of a rune do: at most 20 ms.
static void SortRunes(benchmark::State& state)
{
    BenchGame game(state);
    if (OpenHome(game)) {
        PushRunes();
        game.Settle();
        const Ref<RuneInventoryScreen_R39> screen = UIManager::Instance()->GetScreen<RuneInventoryScreen_R39>();
        for (auto _ : state) screen->RefreshScrollViewUI(/*refetch=*/true, /*keepPosition=*/true);
    }
}
BENCHMARK(SortRunes)->Unit(benchmark::kMillisecond);

// One tap in the filter: at most 20 ms.
static void FilterRunes(benchmark::State& state)
{
    BenchGame game(state);
    if (OpenHome(game)) {
        RuneFilterManager_R48 filter;
        bool isOn = true;
        for (auto _ : state) {
            filter.SelectRarityStat(RuneRarity::Common);
            filter.SelectDefenseStat(0, isOn = !isOn);
        }
    }
}
BENCHMARK(FilterRunes)->Unit(benchmark::kMillisecond);
