#include "app/home/MenuType.h"
#include "app/profile/PlayerInfoScript.h"
#include "bench/BenchGame.h"
#include "campaign/map/MapCylinderSpinWithMouse.h"
#include "engine/input/Input.h"
#include "engine/render/Drawing.h"
#include "engine/system/Frame.h"
#include "factions/invasion/city/InvasionMapCylinderController_r28.h"
#include "factions/invasion/FactionInvasionManager_R28.h"
#include "factions/invasion/InvasionMapData_R28.h"
#include "factions/invasion/map/InvasionMapController_R28.h"
#include "factions/invasion/map/InvasionMapUIController_R28.h"
#include "localserver/people/Person.h"
#include "localserver/RunningWeeks.h"
#include "ui/stack/UIManager.h"

// The overview of an invasion in battle, drawn without a graphics card. None when it does not come.
static Ref<InvasionMapController_R28> OpenInvasionMap(BenchGame& game)
{
    game.server.GoAhead(RunningWeeks::HoursUntil("InvasionDetail.BattleStart"));
    game.server.Change({{"faction", ValueMap{{"syndicate_id", Faction(7).Id()}, {"role", "Recruit"}}}});
    if (!game.ReachesHome(/*isDrawn=*/true)) return nullptr;
    FactionInvasionManager_R28::Instance()->StartCalculateInvasion();
    FactionInvasionManager_R28::Instance()->GetInvasionData();
    if (!game.RunUntil([] { return FactionInvasionManager_R28::IsInTeam(); }, "The player is in no team.")) return nullptr;
    InvasionMapUIController_R28::Open();
    if (!game.RunUntil([] { return bool(InvasionMapController_R28::Instance()); }, "The map does not come.")) return nullptr;
    game.Settle();
    for (int i = 0; i < 60; ++i) RunSettledFrame();
    return InvasionMapController_R28::Instance();
}

// Frame and picture. `move` puts the fingers where they are next.
template <class Move>
static void TimeFingers(benchmark::State& state, Move move)
{
    BenchGame game(state);
    if (!OpenInvasionMap(game)) return;
    int frame = 0;
    const auto next = [&] {
        move(frame++);
        const double frameTime = RunSettledFrame(), start = OwnTime();
        Drawing::DrawAnew();
        return frameTime + OwnTime() - start;
    };
    while (frame < 40) next(); // pictures are made when they first come into view
    std::vector<double> times;
    for (auto _ : state) {
        times.push_back(next());
        state.SetIterationTime(times.back() / 1000);
    }
    std::ranges::sort(times);
    state.counters["undisturbed, ms"] = times[times.size() / 20]; // by others on the same machine
}

// Undisturbed under 10 ms, as the next.
static void DragInvasionMap(benchmark::State& state)
{
    TimeFingers(state, [](int frame) {
        const Vector2 place{270 + 200 * std::sin(float(frame) * 0.05f), 480 + 300 * std::cos(float(frame) * 0.037f)};
        if (frame == 0) Input::TouchDown(0, place);
        else Input::TouchMove(0, place);
    });
}
BENCHMARK(DragInvasionMap)->Unit(benchmark::kMillisecond)->Iterations(300)->UseManualTime();

static void ZoomInvasionMap(benchmark::State& state)
{
    TimeFingers(state, [](int frame) {
        const float way = 120 + 100 * std::sin(float(frame) * 0.05f);
        for (const int finger : {0, 1}) {
            const Vector2 place{270, 480 + (finger ? way : -way)};
            if (frame == 0) Input::TouchDown(finger, place);
            else Input::TouchMove(finger, place);
        }
    });
}
BENCHMARK(ZoomInvasionMap)->Unit(benchmark::kMillisecond)->Iterations(300)->UseManualTime();

// ---- A city, on the same ground as the chapters in MapBench.cpp: it must not cost more than they do

// With the longest way of all.
static Ptr<InvasionElementData_R28> LargeCity() { return PlayerInfoScript::Instance()->invasionMapData_R28->FindOnMap(2, 0); }

static Ref<InvasionMapCylinderController_r28> OpenInvasionCity(BenchGame& game)
{
    if (!OpenInvasionMap(game)) return nullptr;
    UIManager::Instance()->QueuePush("frontEnd_invasion_cylinder_r28",
        New<ScreenInfo>(ScreenInfo{{"MenuType", MenuType::Invasion_BattleMapCityCylinder}, {"InvasionElementData", LargeCity()}}));
    const auto hasNodes = [] {
        const auto map = InvasionMapCylinderController_r28::Existing();
        return map && map->GetNode("0");
    };
    if (!game.RunUntil(hasNodes, "The city does not come.")) return nullptr;
    game.Settle();
    for (int i = 0; i < 120; ++i) RunFrame();
    return InvasionMapCylinderController_r28::Existing();
}

// All that opening it does once its theme has been drawn.
static void OpenCityAgain(benchmark::State& state)
{
    BenchGame game(state);
    if (const Ref<InvasionMapCylinderController_r28> map = OpenInvasionCity(game))
        for (auto _ : state) {
            map->Populate(LargeCity());
            for (int i = 0; i < 3; ++i) RunFrame();
        }
}
BENCHMARK(OpenCityAgain)->Unit(benchmark::kMillisecond);

// A frame in which the ground turns, without drawing it.
static void TurnCity(benchmark::State& state)
{
    BenchGame game(state);
    if (const Ref<InvasionMapCylinderController_r28> map = OpenInvasionCity(game)) {
        float angle = 0;
        for (auto _ : state) {
            angle = angle > 200 ? 0 : angle + 0.5f;
            map->CylinderSpinScript->TurnTo(angle);
            RunFrame();
        }
    }
}
BENCHMARK(TurnCity)->Unit(benchmark::kMicrosecond);
