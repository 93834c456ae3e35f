#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "core/InputLock.h"
#include "engine/scene/Scene.h"
#include "engine/system/App.h"
#include "engine/system/Clock.h"
#include "engine/system/Files.h"
#include "engine/system/Frame.h"
#include "localserver/LocalServer.h"
#include "net/SQSettings.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/roster/RosterInventoryController.h"
#include "superstars/rows/WrestlerData.h"
#include "ui/lists/MultiViewScrollerController.h"
#include "ui/stack/UIManager.h"

#include <benchmark/benchmark.h>

static constexpr int kSuperstars = 600;

// The roster of somebody who owns six hundred superstars, on top of the home. None when it does not come.
static Ref<RosterInventoryController> OpenLargeRoster(benchmark::State& state, LocalServer& server)
{
    const std::string settings = Files::TemporaryFolder() + "/settings";
    server.WriteSettings(settings);
    Files::SetSettingsFolder(settings);
    SQSettings::Forget();
    App::Prepare();
    SceneManager::Load("SpindleStartUpScene");
    const auto wait = [&](auto arrived) {
        for (const double end = Clock::Real() + 60; !arrived() || InputLock::IsLocked();) {
            if (Clock::Real() > end) {
                state.SkipWithError("The roster does not come.");
                return false;
            }
            RunFrame();
        }
        return true;
    };
    if (!wait([] { return SceneManager::GetActive().GetName() == "FrontEndScene" && UIManager::Instance()->TopScreen(); })) return nullptr;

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
    if (!wait([&] { return roster() && UIManager::Instance()->TopScreen() == roster() && UIManager::Instance()->IsIdle(); }))
        return nullptr;
    for (int i = 0; i < 120; ++i) RunFrame(); // portraits come one by one
    return roster();
}

// What opening, sorting and each return from a superstar's page do.
static void FillRoster(benchmark::State& state)
{
    LocalServer server;
    if (const Ref<RosterInventoryController> roster = OpenLargeRoster(state, server))
        for (auto _ : state) roster->Populate();
    SceneManager::EndAll();
}
BENCHMARK(FillRoster)->Unit(benchmark::kMillisecond);

// A frame in which the list moves by a finger's width, without drawing it.
static void ScrollRoster(benchmark::State& state)
{
    LocalServer server;
    if (const Ref<RosterInventoryController> roster = OpenLargeRoster(state, server)) {
        float position = 0;
        for (auto _ : state) {
            position = position > 20000 ? 0 : position + 40;
            roster->ScrollToPos(position);
            RunFrame();
        }
    }
    SceneManager::EndAll();
}
BENCHMARK(ScrollRoster)->Unit(benchmark::kMicrosecond);

// All frames from a tap on a superstar until the page stands, without drawing them: at most 10 ms.
static void OpenSuperstar(benchmark::State& state)
{
    LocalServer server;
    if (OpenLargeRoster(state, server)) {
        UIManager& screens = *UIManager::Instance();
        const auto settle = [&] {
            do RunFrame();
            while (!screens.IsIdle() || InputLock::IsLocked());
        };
        Clock::StepBy(1 / 60.0);
        size_t place = 0;
        for (auto _ : state) {
            const Ptr<WrestlerItem> superstar = PlayerInfoScript::Resources().Wrestlers[place++ % 40];
            screens.QueuePush("frontEnd_roster_ss", New<ScreenInfo>(ScreenInfo{{"wrestler", superstar}}));
            settle();
            state.PauseTiming();
            screens.QueuePop();
            settle();
            for (int i = 0; i < 60; ++i) RunFrame();
            state.ResumeTiming();
        }
        Clock::StepBy(0);
    }
    SceneManager::EndAll();
}
BENCHMARK(OpenSuperstar)->Unit(benchmark::kMillisecond)->Iterations(40);
