/*
 * Times the scene: frames with many components, the copying of a tree of objects, and the search
 * for an object by its path. Plain virtual calls on the same actors give the measure for the
 * frames. Benchmarks that fill the scene empty it at their end, so that the next does not pay for
 * their objects.
 */
#include "engine/scene/Instantiate.h"
#include "engine/scene/Scene.h"
#include "engine/scene/Transform.h"
#include "engine/system/Clock.h"
#include "engine/system/Frame.h"
#include "engine/ui/RectTransform.h"

#include <benchmark/benchmark.h>

namespace {
// Gives each call a result that outlives it, so the compiler cannot drop the work.
int64_t s_sum = 0;
}

class BenchActor : public Component {
    COMPONENT(BenchActor, Component)
public:
    void OnFrame() override { s_sum += ++m_count; }

    int m_count = 0;
};
DESCRIBE(BenchActor) {}

class BenchIdle : public Component {
    COMPONENT(BenchIdle, Component)
public:
    Ref<BenchIdle> neighbour;
    Ref<SceneObject> title;
    // The length forces a copy to allocate memory.
    std::string label = "a label that is longer than what a string holds itself";
    Color color;
    int number = 3;
    List<Ref<SceneObject>> rows;
};
DESCRIBE(BenchIdle) { FIELDS(neighbour, title, label, color, number, rows) }

// What a frame with 10,000 components is compared with.
static void PlainVirtualCalls(benchmark::State& state)
{
    // These belong to no scene object, so they are deleted by hand below.
    std::vector<Component*> actors;
    for (int i = 0; i < 10'000; i++) actors.push_back(new BenchActor);
    for (auto _ : state)
        for (Component* actor : actors) actor->OnFrame();
    for (Component* actor : actors) delete actor;
}
BENCHMARK(PlainVirtualCalls);

static void Frame(benchmark::State& state)
{
    Clock::StepBy(1 / 60.0);
    for (int64_t i = 0; i < state.range(0); i++) SceneObject::Make("actor").AddComponent<BenchActor>();
    for (int64_t i = 0; i < state.range(1); i++) SceneObject::Make("idle").AddComponent<BenchIdle>();
    // One frame ahead of the timing takes what new components need only once.
    RunFrame();
    for (auto _ : state) RunFrame();
    SceneManager::EndAll();
    Clock::Reset();
}
// The first number is of actors, which do something each frame, the second of idle components,
// which have no OnFrame. The pair of zeros shows the frame's own cost.
BENCHMARK(Frame)->Args({0, 0})->Args({10'000, 0})->Args({10'000, 10'000});

// 200 objects with a rectangle and a component that refers to others.
static void InstantiateAnObject(benchmark::State& state)
{
    SceneObject& source = SceneObject::MakeUI("screen");
    source.SetActive(false);
    BenchIdle* last = &source.AddComponent<BenchIdle>();
    for (int i = 1; i < 200; i++) {
        // Every tenth part hangs on the source, the others on the part before. So 1 to 9 form one
        // chain, 10 to 19 the next, twenty chains in all.
        SceneObject& object = SceneObject::MakeUI("part " + std::to_string(i), i % 10 ? Ref<SceneObject>(&last->GetObject()) : &source);
        auto& idle = object.AddComponent<BenchIdle>();
        // All these references stay inside the tree that is copied.
        idle.neighbour = last;
        idle.title = &source;
        idle.rows = {&object, &last->GetObject()};
        last = &idle;
    }
    source.SetActive(true);
    for (auto _ : state) {
        Ref<SceneObject> copy = Instantiate(Ref<SceneObject>(&source));
        // Only the copying is timed, not the removal, which also keeps copies from piling up.
        state.PauseTiming();
        DestroyNow(copy);
        copy = nullptr;
        state.ResumeTiming();
    }
    // The source and its 199 parts.
    state.SetItemsProcessed(state.iterations() * 200);
    SceneManager::EndAll();
}
BENCHMARK(InstantiateAnObject)->Unit(benchmark::kMicrosecond);

static void FindAnObjectByName(benchmark::State& state)
{
    for (int i = 0; i < 5'000; i++) SceneObject::Make("object " + std::to_string(i));
    SceneObject& parent = SceneObject::Make("Slot1");
    // Made last, after five thousand others.
    SceneObject::Make("TalentBoostButton", &parent);
    for (auto _ : state) benchmark::DoNotOptimize(FindObject("Slot1/TalentBoostButton"));
    SceneManager::EndAll();
}
BENCHMARK(FindAnObjectByName);
