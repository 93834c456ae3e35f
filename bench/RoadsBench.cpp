/*
 * Registers one benchmark for each road. It starts a game with a local server, waits for the home
 * to rest, then makes the presses in order and draws each frame on the way. The longest frame goes
 * into the label, the totals into counters.
 */
#include "app/home/MainMenuController.h"
#include "bench/BenchGame.h"
#include "engine/core/Format.h"
#include "engine/input/Press.h"
#include "engine/render/Drawing.h"
#include "localserver/people/Person.h"
#include "ui/stack/UIManager.h"

// Where players go from the home, by presses. No frame of it may take over 16 ms of own work, drawn without a graphics card.
static const struct Road {
    const char* name;
    // Made in this order, each only after the screens of the one before have come to rest.
    std::vector<const char*> presses;
} kRoads[] = {
    {"Career", {"Tabs/Fight", "List/Road"}},
    {"Chat", {"Chat/Ball"}},
    {"Contests", {"Tabs/Contests"}},
    {"Events", {"Tabs/Fight"}},
    {"Faction", {"Tabs/Factions"}},
    {"Locker", {"Locker/Ball"}},
    {"Loot", {"Tabs/Loot"}},
    {"Mail", {"Mail/Ball"}},
    {"Match", {"Tabs/Fight", "List/Next", "Panel/Buttons/Go", "Foot/Buttons/Fight"}},
    {"Missions", {"Missions/Ball"}},
    {"Profile", {"Panel/Player"}},
    {"Roster", {"Tabs/Roster", "Superstar(Clone)"}},
    {"Store", {"Tabs/Store"}},
    {"Vip", {"Panel/Vip"}},
};

// Tells the longest frame, and how many frames after which press it came.
static void LongestFrame(benchmark::State& state, const Road& road)
{
    constexpr int kLook = 150; // frames
    BenchGame game(state);
    game.server.Change({{"faction", ValueMap{{"syndicate_id", Faction(7).Id()}, {"role", "Recruit"}}}});
    Clock::StepBy(1 / 60.0);
    if (!game.ReachesHome(/*isDrawn=*/true) || !game.RunUntil(BenchGame::IsHomeAtRest, "The home does not come to rest.")) return;
    // Five seconds at this step, and one drawing, so that what is left of the start does not count
    // for the first press.
    for (int i = 0; i < 300; ++i) RunSettledFrame();
    Drawing::DrawAnew();

    double longest = 0, longestOfAll = 0; // of this thread, of all threads together
    int over = 0;
    for (auto _ : state) {
        for (const char* name : road.presses) {
            int frame = 0;
            const auto draw = [&] {
                // The order matters: the frame runs first and answers its own work, and only then
                // are the two clocks read, so they cover the drawing alone. With 5 ms of work and
                // 4 ms of drawing, time is 9.
                const double work = RunSettledFrame(), start = OwnTime(), startOfAll = TimeOfAll();
                Drawing::DrawAnew();
                const double time = work + OwnTime() - start;
                // Other threads count only while drawing; the frame's work is that of this thread.
                longestOfAll = std::max(longestOfAll, work + TimeOfAll() - startOfAll);
                ++frame;
                if (time > 16) ++over;
                if (time <= longest) return;
                longest = time;
                state.SetLabel(Format("{0} frames after {1}: {2:0.0} ms of work, {3:0.0} ms of drawing", frame, name, work, time - work));
            };
            try {
                // A press may need several frames before it is done, and these are measured too.
                for (::Press press(name); !press.Step();) draw();
            } catch (const PressFailed& failure) {
                return game.Fail(failure.what());
            }
            // At least 150 frames, and more for as long as a screen is still coming or going.
            for (int i = 0; i < kLook || !UIManager::Instance()->IsIdle(); ++i) draw();
        }
    }
    state.counters["longest, ms"] = longest;
    state.counters["of all threads, ms"] = longestOfAll;
    state.counters["over 16 ms"] = over;
}

// Runs before main, so the roads are known when the benchmarks start. The table stands above it
// and is therefore filled first, and it lives long enough for the references kept here.
static const bool s_added = [] {
    for (const Road& road : kRoads)
        benchmark::RegisterBenchmark(
            (std::string("Road/") + road.name).c_str(), [&road](benchmark::State& state) { LongestFrame(state, road); })
            ->Unit(benchmark::kSecond)
            ->Iterations(1);
    return true;
}();
