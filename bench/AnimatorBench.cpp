/*
 * Times a frame with a hundred animators under one parent, whose triggers have only been reset.
 * They are made before the timed loop and their parent is destroyed after it, so neither step
 * counts.
 */
#include "engine/animation/Animator.h"
#include "engine/scene/Instantiate.h"
#include "engine/system/Clock.h"
#include "engine/system/Frame.h"

#include <benchmark/benchmark.h>

// A screen full of animators that have nothing to do.
static void AHundredIdleAnimators(benchmark::State& state)
{
    Clock::StepBy(1 / 60.0);
    SceneObject& top = SceneObject::Make("Top");
    for (int i = 0; i < 100; i++) {
        auto& animator = SceneObject::Make("Animator", &top).AddComponent<Animator>();
        animator.ResetTrigger("Open");
        animator.ResetTrigger("Close");
    }
    for (auto _ : state) RunFrame();
    DestroyNow(&top);
}
BENCHMARK(AHundredIdleAnimators)->Unit(benchmark::kMicrosecond);
