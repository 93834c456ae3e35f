#include "bench/BenchGame.h"
#include "engine/input/EventSystem.h"
#include "engine/input/Input.h"
#include "engine/render/Screen.h"
#include "engine/system/Frame.h"

// A frame of the home that nobody touches, without the drawing.
static void StandingHome(benchmark::State& state)
{
    BenchGame game(state);
    if (!game.ReachesHome()) return;
    for (int i = 0; i < 600; ++i) RunFrame();
    for (auto _ : state) RunFrame();
}
BENCHMARK(StandingHome)->Unit(benchmark::kMicrosecond);

static Vector2 FindPlaceWithoutButton()
{
    for (float y = 40; y < float(Screen::Height()); y += 20)
        for (float x = 40; x < float(Screen::Width()); x += 20)
            if (!FindHandler<PointerClickHandler>(EventSystem::Current().RayCast({x, y}).object)) return {x, y};
    return {};
}

// Two frames, in which a finger comes and goes where nothing listens. No more than two of the standing home.
static void TapOnNothing(benchmark::State& state)
{
    BenchGame game(state);
    if (!game.ReachesHome()) return;
    for (int i = 0; i < 600; ++i) RunFrame();
    const Vector2 place = FindPlaceWithoutButton();
    for (auto _ : state) {
        Input::TouchDown(0, place);
        RunFrame();
        Input::TouchUp(0, place);
        RunFrame();
    }
}
BENCHMARK(TapOnNothing)->Unit(benchmark::kMicrosecond);
