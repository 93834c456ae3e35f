/*
 * Times a frame with nothing in it, then one with a thousand waiting routines of a single kind.
 * The difference is what the waiting costs.
 */
#include "engine/core/Routine.h"
#include "engine/core/RoutineRun.h"
#include "engine/system/Clock.h"
#include "engine/system/Frame.h"

#include <benchmark/benchmark.h>

#include <cfloat>
#include <memory>

struct Waiter : Object {
    Routine WaitForTime() { co_await Seconds(FLT_MAX); }
    Routine WaitUntil()
    {
        // Nobody sets done, so the condition is asked again and again and the routine never ends.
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

// At most 50 us a frame, whatever they wait for.
static void AThousandRoutines(benchmark::State& state, Routine (Waiter::*routine)())
{
    Clock::StepBy(1 / 60.0);
    auto waiter = std::make_unique<Waiter>();
    // All thousand share one waiter, but each call makes a routine of its own.
    for (int i = 0; i < 1000; i++) StartRoutineOn(*waiter, (*waiter.*routine)());
    for (auto _ : state) RunFrame();
    // Must come before the waiter goes, since the routines still refer to it.
    RoutineRun::StopAll();
}
BENCHMARK_CAPTURE(AThousandRoutines, time, &Waiter::WaitForTime)->Unit(benchmark::kMicrosecond);
BENCHMARK_CAPTURE(AThousandRoutines, condition, &Waiter::WaitUntil)->Unit(benchmark::kMicrosecond);
BENCHMARK_CAPTURE(AThousandRoutines, frame, &Waiter::EachFrame)->Unit(benchmark::kMicrosecond);
