#include "app/profile/PlayerInfoScript.h"
#include "core/InputLock.h"
#include "engine/core/Json.h"
#include "engine/scene/Scene.h"
#include "engine/system/App.h"
#include "engine/system/Clock.h"
#include "engine/system/Files.h"
#include "engine/system/Frame.h"
#include "items/belts/BeltItem_R39.h"
#include "items/belts/BeltRuneManager_R39.h"
#include "items/belts/RuneFilterManager_R48.h"
#include "items/belts/RuneInventoryScreen_R39.h"
#include "items/belts/RuneItem_R39.h"
#include "localserver/LocalServer.h"
#include "net/SQSettings.h"
#include "ui/stack/UIManager.h"

#include <benchmark/benchmark.h>

static constexpr int kRunes = 1000;

// The home of somebody who owns a thousand runes of all kinds. False when it does not come.
static bool OpenHome(benchmark::State& state, LocalServer& server)
{
    const std::string settings = Files::TemporaryFolder() + "/settings";
    server.WriteSettings(settings);
    Files::SetSettingsFolder(settings);
    SQSettings::Forget();
    App::Prepare();
    SceneManager::Load("SpindleStartUpScene");
    const auto& holdings = [] { return BeltRuneManager_R39::GetBeltRuneManager(); };
    for (const double end = Clock::Real() + 60; SceneManager::GetActive().GetName() != "FrontEndScene" ||
                                                !UIManager::Instance()->TopScreen() || holdings()->runeDict.empty() ||
                                                InputLock::IsLocked();) {
        if (Clock::Real() > end) {
            state.SkipWithError("The home does not come.");
            return false;
        }
        RunFrame();
    }
    List<Value> kinds;
    for (const Ptr<RuneItem_R39>& rune : holdings()->GetRune(RuneType::Buff)) kinds.Add(rune->SerializeDataToDict());
    for (int i = 0; holdings()->runeDict.Count() < kRunes; ++i) {
        const Value record = Json::Parse(Json::Write(kinds[size_t(i) % kinds.size()]));
        record.Set("ID", "more-" + std::to_string(i));
        record.Set("Level", 1 + i % 15);
        holdings()->runeDict.Set(record["ID"].Text(), New<RuneItem_R39>(record));
    }
    for (const BeltTutorial told : All<BeltTutorial>()) BeltRuneManager_R39::SetTutorialActived(told);
    return true;
}

static void Settle()
{
    do RunFrame();
    while (!UIManager::Instance()->IsIdle() || InputLock::IsLocked());
}

static void PushRunes()
{
    const Ptr<BeltItem_R39> belt = BeltRuneManager_R39::GetBeltRuneManager()->GetBeltItemById("belt-2");
    UIManager::Instance()->QueuePush("frontEnd_rune_inventory", New<ScreenInfo>(ScreenInfo{{RuneInventoryScreen_R39::BELT_KEY, belt}}));
}

// All frames from the push until the inventory stands, without drawing them: at most 20 ms.
static void OpenRunes(benchmark::State& state)
{
    LocalServer server;
    if (OpenHome(state, server)) {
        Clock::StepBy(1 / 60.0);
        for (auto _ : state) {
            PushRunes();
            Settle();
            state.PauseTiming();
            UIManager::Instance()->QueuePop();
            Settle();
            for (int i = 0; i < 30; ++i) RunFrame();
            state.ResumeTiming();
        }
        Clock::StepBy(0);
    }
    SceneManager::EndAll();
}
BENCHMARK(OpenRunes)->Unit(benchmark::kMillisecond)->Iterations(30);

// What each filter, each fold and each change of a rune do: at most 20 ms.
static void SortRunes(benchmark::State& state)
{
    LocalServer server;
    if (OpenHome(state, server)) {
        PushRunes();
        Settle();
        const Ref<RuneInventoryScreen_R39> screen = UIManager::Instance()->GetScreen<RuneInventoryScreen_R39>();
        for (auto _ : state) screen->RefreshScrollViewUI(/*keepPosition=*/true);
    }
    SceneManager::EndAll();
}
BENCHMARK(SortRunes)->Unit(benchmark::kMillisecond);

// One tap in the filter: at most 20 ms.
static void FilterRunes(benchmark::State& state)
{
    LocalServer server;
    if (OpenHome(state, server)) {
        RuneFilterManager_R48 filter;
        bool isOn = true;
        for (auto _ : state) {
            filter.Select(RuneFilterManager_R48::Rarity, 1, true);
            filter.Select(RuneFilterManager_R48::Defense, RuneFilterManager_R48::DefenseGem, isOn = !isOn);
        }
    }
    SceneManager::EndAll();
}
BENCHMARK(FilterRunes)->Unit(benchmark::kMillisecond);
