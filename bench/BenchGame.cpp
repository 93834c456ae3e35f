/*
 * Starts and drives the whole game for the benchmarks, and measures what its frames cost in
 * processor time. ReachesHome points the game at settings written by its own server, loads the
 * start scene and runs frames until the home stands; Press and Settle go on from there.
 * RunSettledFrame waits for network and workers first and returns only the time this thread
 * worked. Fail marks the benchmark as skipped and names the screens. main holds the machine's
 * clock before any benchmark runs.
 */
#include "bench/BenchGame.h"

#include "app/home/MainMenuController.h"
#include "app/startup/LoadingAnimPanelController.h"
#include "engine/core/DateTime.h"
#include "engine/core/Worker.h"
#include "engine/input/Press.h"
#include "engine/net/Traffic.h"
#include "engine/scene/Scene.h"
#include "engine/system/App.h"
#include "engine/system/Files.h"
#include "engine/system/Frame.h"
#include "engine/system/MachineClock.h"
#include "net/SQSettings.h"
#include "ui/lists/MultiViewScrollerController.h"
#include "ui/stack/UIManager.h"

#include <ctime>

static double Milliseconds(clockid_t clock)
{
    timespec now{};
    clock_gettime(clock, &now);
    // 2 s and 500,000 ns make 2000.5 ms.
    return double(now.tv_sec) * 1000 + double(now.tv_nsec) / 1e6;
}

double OwnTime() { return Milliseconds(CLOCK_THREAD_CPUTIME_ID); }
double TimeOfAll() { return Milliseconds(CLOCK_PROCESS_CPUTIME_ID); }

double RunSettledFrame()
{
    constexpr timespec kNap{0, 50'000};
    while (Traffic::IsMoving() || Worker::IsAnyBusy()) nanosleep(&kNap, nullptr);
    // Read after the wait, so that the polling above does not count.
    const double start = OwnTime();
    RunFrame();
    return OwnTime() - start;
}

void TimeScrolling(benchmark::State& state, MultiViewScrollerController& list)
{
    float position = 0, step = 40;
    double longest = 0;
    for (auto _ : state) {
        // Turns round before a step would leave the list: with a scroll size of 100 the positions
        // are 40, 80, 40, 0, 40.
        if (position + step < 0 || position + step > list.myScroller->GetScrollSize()) step = -step;
        const double start = OwnTime();
        list.SetScrollerPos(position += step); // fills rows
        // filling is closed before the frame begins, so the wait between the two is left out.
        const double filling = OwnTime() - start, time = filling + RunSettledFrame();
        longest = std::max(longest, time);
        state.SetIterationTime(time / 1000);
    }
    state.counters["longest, ms"] = longest;
}

bool BenchGame::ReachesHome(bool isDrawn)
{
    const std::string settings = Files::TemporaryFolder() + "/settings";
    // The settings must be written, and old ones forgotten, before the start scene loads.
    server.WriteSettings(settings);
    Files::SetSettingsFolder(settings);
    SQSettings::Forget();
    if (isDrawn) App::Start({.headless = true});
    App::Prepare();
    SceneManager::Load("SpindleStartUpScene");
    return RunUntil([] { return SceneManager::GetActive().GetName() == "FrontEndScene" && UIManager::Instance()->TopScreen(); },
        "The home does not come.");
}

bool BenchGame::IsHomeAtRest()
{
    const Ref<LoadingAnimPanelController> cover = LoadingAnimPanelController::Instance();
    return MainMenuController::IsOnTop() && MainMenuController::Instance()->IsHomeReady() && !(cover && cover->Showing());
}

bool BenchGame::Press(std::string_view path)
{
    try {
        // The leading colons are needed: inside the class, Press means this method.
        for (::Press press(path); !press.Step();) RunSettledFrame();
        return true;
    } catch (const PressFailed& failure) {
        Fail(failure.what());
        return false;
    }
}

void BenchGame::Fail(std::string_view what)
{
    std::string text(what);
    text += " Screens:";
    for (const Ref<UIScreen>& screen : UIManager::Instance()->GetAllScreens()) text += " " + screen->m_PrefabShortName;
    m_state.SkipWithError(text.c_str());
}

void BenchGame::Settle()
{
    // Has no time limit, unlike RunUntil.
    do RunFrame();
    while (!UIManager::Instance()->IsIdle() || InputLock::IsLocked());
}

BenchGame::~BenchGame() { SceneManager::EndAll(); }

int main(int count, char** arguments)
{
    App::KeepMemory();
    // The Tuesday morning of the tests: on other days some events are closed, or there are more of them.
    MachineClock::Hold(DateTime::Parse("2026-12-29T09:05").ToUnix() * 1'000'000);
    benchmark::Initialize(&count, arguments);
    benchmark::RunSpecifiedBenchmarks();
    App::Finish(); // stops the workers
    return 0;
}
