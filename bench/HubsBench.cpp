/*
 * Measures how the events hub opens and how it scrolls once twenty tours fill it. Both benchmarks
 * bring the home to rest, queue the same popup, wait until it stands and then hand the tours to
 * its tour section. They report time themselves: frames are measured in milliseconds and divided
 * by 1000, because SetIterationTime takes seconds.
 */
#include "app/home/ScreenQueries.h"
#include "bench/BenchGame.h"
#include "campaign/ChapterData.h"
#include "engine/ui/ScrollView.h"
#include "events/hubs/EventsMenuController.h"
#include "events/hubs/EventsTourSection.h"

// The hub with twenty tours: those of the sample content, again and again.
static List<Ptr<ChapterData>> TwentyTours()
{
    constexpr size_t kTours = 20;
    // Must not be empty, since its size is the divisor below. With 3 chapters the tours run 0, 1,
    // 2, 0, 1 and so on, and repeated entries are the same objects.
    const List<Ptr<ChapterData>> some = ChapterDataManager::Instance().GetChapters(QuestLineEnum::Event);
    List<Ptr<ChapterData>> tours;
    while (tours.size() < kTours) tours.Add(some[tours.size() % some.size()]);
    return tours;
}

static bool HubStands() { return FindOnStack<EventsMenuController>() && UIManager::Instance()->IsIdle(); }

static bool IsHomeReady(BenchGame& game)
{
    Clock::StepBy(1 / 60.0);
    if (!game.ReachesHome()) return false;
    for (int i = 0; i < 300; ++i) RunSettledFrame(); // the league comes with the home's first questions
    return true;
}

// Its own work until it stands may take 20 ms, without drawing.
static void OpenHub(benchmark::State& state)
{
    BenchGame game(state);
    if (!IsHomeReady(game)) return;
    double usual = 0;
    // The mean of 60 frames of the resting home, which is the base that the opening frames are
    // compared with.
    for (int i = 0; i < 60; ++i) usual += RunSettledFrame() / 60;
    for (auto _ : state) {
        double own = 0, longest = 0;
        UIManager::Instance()->QueuePush("frontEnd_events_popup");
        const auto frame = [&] {
            const double time = RunSettledFrame();
            longest = std::max(longest, time);
            // Only what exceeds the usual frame counts. With a usual 2 ms, frames of 5 ms and 1 ms
            // add 3 and 0, so a quick frame never hides a slow one.
            own += std::max(0.0, time - usual);
        };
        for (int i = 0; i < 600 && !HubStands(); ++i) frame();
        if (!HubStands()) return state.SkipWithError("the hub does not open");
        const double begin = OwnTime();
        FindOnStack<EventsMenuController>()->lttourController->Populate(TwentyTours());
        const double fill = OwnTime() - begin;
        longest = std::max(longest, fill);
        own += fill;
        // Work that the fill leaves to the next frames is counted too.
        for (int i = 0; i < 5; ++i) frame();
        state.counters["fill, ms"] = fill;
        state.counters["longest, ms"] = longest;
        state.SetIterationTime(own / 1000);
    }
}
// One iteration only: the hub stays open at the end, so a second pass would find it standing
// already.
BENCHMARK(OpenHub)->Unit(benchmark::kMillisecond)->Iterations(1)->UseManualTime();

// A frame in which it moves by a finger's width, without drawing it. It may take 1 ms.
static void ScrollHub(benchmark::State& state)
{
    BenchGame game(state);
    if (!IsHomeReady(game)) return;
    UIManager::Instance()->QueuePush("frontEnd_events_popup");
    if (!game.RunUntil(HubStands, "the hub does not open")) return;
    const Ref<EventsMenuController> hub = FindOnStack<EventsMenuController>();
    hub->lttourController->Populate(TwentyTours());
    for (int i = 0; i < 300; ++i) RunSettledFrame(); // pictures come one by one
    double longest = 0;
    float place = 1, step = -0.005f;
    for (auto _ : state) {
        // Turns round before the place would leave 0 to 1. One way takes about 200 frames, so 600
        // iterations make about three.
        if (place + step < 0 || place + step > 1) step = -step;
        hub->eventsScroller->SetVerticalPosition(place += step);
        const double time = RunSettledFrame();
        longest = std::max(longest, time);
        state.SetIterationTime(time / 1000);
    }
    state.counters["longest, ms"] = longest;
}
BENCHMARK(ScrollHub)->Unit(benchmark::kMillisecond)->Iterations(600)->UseManualTime();
