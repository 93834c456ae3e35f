#include "engine/core/Routine.h"
#include "engine/core/RoutineRun.h"
#include "engine/system/Clock.h"
#include "engine/system/Frame.h"

#include <benchmark/benchmark.h>

#include <cfloat>
#include <memory>

struct Waiter : Object {
    Routine Wait(RoutineWait wait) { co_await wait; }
    Routine WaitUntil()
    {
        co_await Until([this] { return done; });
    }
    Routine EachFrame()
    {
        for (;;) co_await NextFrame();
    }
    bool done = false;
};

// A frame with nothing in it.
static void EmptyFrame(benchmark::State& state)
{
    Clock::StepBy(1 / 60.0);
    for (auto _ : state) RunFrame();
}
BENCHMARK(EmptyFrame)->Unit(benchmark::kMicrosecond);

// At most 50 us a frame: 0 wait for a time, 1 for a condition, 2 go on in every frame.
static void AThousandRoutines(benchmark::State& state)
{
    Clock::StepBy(1 / 60.0);
    auto waiter = std::make_unique<Waiter>();
    for (int i = 0; i < 1000; i++)
        StartRoutineOn(*waiter, state.range(0) == 0   ? waiter->Wait(Seconds(FLT_MAX))
                                : state.range(0) == 1 ? waiter->WaitUntil()
                                                      : waiter->EachFrame());
    for (auto _ : state) RunFrame();
    RoutineRun::StopAll();
}
BENCHMARK(AThousandRoutines)->DenseRange(0, 2)->Unit(benchmark::kMicrosecond);
