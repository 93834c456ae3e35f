#include "bench/BenchGame.h"
#include "engine/render/Drawing.h"
#include "engine/ui/RecyclingList.h"
#include "gacha/GachaEventData.h"
#include "gacha/GachaEventDataManager.h"
#include "gacha/loot/GachaMainController_r7.h"
#include "gacha/opening/GachaClickArea.h"
#include "gacha/opening/GachaSequenceController.h"
#include "gacha/opening/GachaSequenceLoader.h"
#include "items/RewardEntry.h"
#include "ui/lists/MultiViewScrollerController.h"
#include "ui/stack/UIManager.h"

#include <algorithm>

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

// Fifty rewards out of the box, tapped open as fast as they come. A frame may take 4 ms, and 16 ms with the drawing.
static void OpenFifty(benchmark::State& state)
{
    const bool isDrawn = state.range(0);
    Clock::StepBy(1 / 60.0);
    BenchGame game(state);
    if (!game.ReachesHome(isDrawn)) return;

    const auto run = [isDrawn] {
        double time = RunSettledFrame();
        if (isDrawn) {
            const double drawn = OwnTime();
            Drawing::DrawAnew();
            time += OwnTime() - drawn;
        }
        return time;
    };
    UIManager::Instance()->QueuePush("frontEnd_gacha_main"); // where each draw begins
    for (int i = 0; i < 120; ++i) run();
    const Ptr<GachaEventStatus> event = GachaEventDataManager::Instance().GetCurrentEvents()[0];
    GachaSequenceLoader::Instance()->Prepare(); // as it does while the server draws
    for (int i = 0; i < 60; ++i) run();
    const double before = OwnTime();
    GachaSequenceController::Instance()->Show(FiftyRewards(event), 50, event, nullptr);
    state.counters["opening, ms"] = OwnTime() - before;

    double longest = 0;
    int frame = 0;
    for (auto _ : state) {
        if (const Ref<GachaClickArea>& area = GachaClickArea::Instance(); area && ++frame % 10 == 0) area->OnClick();
        const double time = run();
        longest = std::max(longest, time);
        state.SetIterationTime(time / 1000);
    }
    state.counters["longest, ms"] = longest;
}
BENCHMARK(OpenFifty)->ArgName("drawn")->Arg(0)->Arg(1)->Unit(benchmark::kMillisecond)->Iterations(3600)->UseManualTime();

// A frame in which the list of loot moves by a finger's width, without drawing it. It may take 1 ms.
static void ScrollLoot(benchmark::State& state)
{
    Clock::StepBy(1 / 60.0);
    BenchGame game(state);
    if (!game.ReachesHome()) return;
    UIManager::Instance()->QueuePush("frontEnd_gacha_main");
    for (int i = 0; i < 300; ++i) RunSettledFrame(); // pictures come one by one
    TimeScrolling(state, *UIManager::Instance()->GetScreen<GachaMainController_r7>()->scrollerController);
}
BENCHMARK(ScrollLoot)->Unit(benchmark::kMillisecond)->Iterations(1200)->UseManualTime();
