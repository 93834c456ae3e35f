#include "bench/BenchGame.h"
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
