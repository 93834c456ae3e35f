#include "core/InputLock.h"
#include "engine/core/Worker.h"
#include "engine/net/Traffic.h"
#include "engine/render/Drawing.h"
#include "engine/scene/Scene.h"
#include "engine/system/App.h"
#include "engine/system/Clock.h"
#include "engine/system/Files.h"
#include "engine/system/Frame.h"
#include "engine/ui/RecyclingList.h"
#include "gacha/GachaEventData.h"
#include "gacha/GachaEventDataManager.h"
#include "gacha/loot/GachaMainController_r7.h"
#include "gacha/opening/GachaClickArea.h"
#include "gacha/opening/GachaSequenceController.h"
#include "items/RewardEntry.h"
#include "localserver/LocalServer.h"
#include "net/SQSettings.h"
#include "ui/lists/MultiViewScrollerController.h"
#include "ui/stack/UIManager.h"

#include <benchmark/benchmark.h>

#include <algorithm>
#include <ctime>

// Processor time of this thread in ms, so that others may work beside it.
static double OwnTime()
{
    timespec now{};
    clock_gettime(CLOCK_THREAD_CPUTIME_ID, &now);
    return double(now.tv_sec) * 1000 + double(now.tv_nsec) / 1e6;
}

// A frame of 1/60 s, which begins when network and workers have done their part. Answers its own time.
static double RunSettledFrame()
{
    constexpr timespec kNap{0, 50'000};
    while (Traffic::IsMoving() || Worker::IsAnyBusy()) nanosleep(&kNap, nullptr);
    const double start = OwnTime();
    RunFrame();
    return OwnTime() - start;
}

static List<Ptr<RewardEntry>> FiftyRewards(const Ptr<GachaEventStatus>& event)
{
    List<Ptr<RewardEntry>> rewards;
    const List<Ptr<RewardEntry>> possible = event->Event->GetPossibleRewards(event->Event->leagueLevel());
    for (size_t i = 0; rewards.size() < 50; i++) {
        const RewardEntry& reward = *possible[i % possible.size()];
        const PosterUsageType usage = reward.IsSSPoster() ? PosterUsageType::TP : PosterUsageType::None; // entrances are another matter
        rewards.Add(New<RewardEntry>(reward.itemID, reward.Amount, 0, 1, usage));
    }
    return rewards;
}

static bool StartHome(benchmark::State& state, const LocalServer& server)
{
    const std::string settings = Files::TemporaryFolder() + "/settings";
    server.WriteSettings(settings);
    Files::SetSettingsFolder(settings);
    SQSettings::Forget();
    App::Prepare();
    SceneManager::Load("SpindleStartUpScene");
    const auto isHome = [] {
        return SceneManager::GetActive().GetName() == "FrontEndScene" && UIManager::Instance()->TopScreen() && !InputLock::IsLocked();
    };
    for (const double end = Clock::Real() + 60; !isHome(); RunSettledFrame()) {
        if (Clock::Real() < end) continue;
        state.SkipWithError("The home does not come.");
        return false;
    }
    return true;
}

// Fifty rewards out of the box, tapped open as fast as they come. A frame may take 4 ms, and 16 ms with the drawing.
static void OpenFifty(benchmark::State& state)
{
    const bool isDrawn = state.range(0);
    Clock::StepBy(1 / 60.0);
    LocalServer server;
    if (isDrawn) App::Start({.headless = true});
    if (!StartHome(state, server)) return;

    const Ptr<GachaEventStatus> event = GachaEventDataManager::Instance().GetCurrentEvents()[0];
    const double before = OwnTime();
    GachaSequenceController::Instance()->Show(FiftyRewards(event), 50, event, nullptr);
    state.counters["opening, ms"] = OwnTime() - before;

    double longest = 0;
    int frame = 0;
    for (auto _ : state) {
        if (const Ref<GachaClickArea>& area = GachaClickArea::Instance(); area && ++frame % 10 == 0) area->OnClick();
        double time = RunSettledFrame();
        if (isDrawn) {
            const double drawn = OwnTime();
            Drawing::DrawAnew();
            time += OwnTime() - drawn;
        }
        longest = std::max(longest, time);
        state.SetIterationTime(time / 1000);
    }
    state.counters["longest, ms"] = longest;
    SceneManager::EndAll();
}
BENCHMARK(OpenFifty)->ArgName("drawn")->Arg(0)->Arg(1)->Unit(benchmark::kMillisecond)->Iterations(3600)->UseManualTime();

// A frame in which the list of loot moves by a finger's width, without drawing it. It may take 1 ms.
static void ScrollLoot(benchmark::State& state)
{
    Clock::StepBy(1 / 60.0);
    LocalServer server;
    if (!StartHome(state, server)) return;
    UIManager::Instance()->QueuePush("frontEnd_gacha_main");
    for (int i = 0; i < 300; ++i) RunSettledFrame(); // pictures come one by one
    MultiViewScrollerController& list = *UIManager::Instance()->GetScreen<GachaMainController_r7>()->scrollerController;
    float position = 0, step = 40;
    double longest = 0;
    for (auto _ : state) {
        if (position + step < 0 || position + step > list.myScroller->GetScrollSize()) step = -step;
        list.SetScrollerPos(position += step);
        const double time = RunSettledFrame();
        longest = std::max(longest, time);
        state.SetIterationTime(time / 1000);
    }
    state.counters["longest, ms"] = longest;
    SceneManager::EndAll();
}
BENCHMARK(ScrollLoot)->Unit(benchmark::kMillisecond)->Iterations(1200)->UseManualTime();
