/*
 * Measures scrolling through two long lists, the mails with rewards and the contests. Both
 * benchmarks wait for real entries to arrive, multiply them on the client, let the screen come to
 * rest and pass its scroller to TimeScrolling. The height counter tells how long the list really
 * became.
 */
#include "app/home/ScreenQueries.h"
#include "bench/BenchGame.h"
#include "engine/scene/Find.h"
#include "events/contests/RBEEventListController.h"
#include "events/contests/RBEManager.h"
#include "events/mail/MailData.h"
#include "events/mail/MailManager.h"
#include "events/mail/MailRewardController_R34.h"
#include "ui/lists/MultiViewScrollerController.h"

// A frame in which a thousand mails with rewards move by a finger's width, without drawing them. It may take 1 ms, as the next.
static void ScrollMails(benchmark::State& state)
{
    Clock::StepBy(1 / 60.0);
    BenchGame game(state);
    if (!game.ReachesHome()) return;
    game.Settle();
    UIManager::Instance()->QueuePush("frontEnd_player_profile_r34", New<ScreenInfo>(ScreenInfo{{"tab", "reward"}}));
    const auto tab = [] { return FindFirst<MailRewardController_R34>(); };
    const auto box = [] { return MailManager::Instance()->GetMailBox(Mailbox::PVP); };
    // Tab and mailbox are looked up afresh in each check, and the order matters: the list is read
    // only once both exist.
    if (!game.RunUntil([&] { return tab() && box() && !box()->List.empty(); }, "no mail comes")) return;
    game.Settle();
    const MailData mail = *box()->List[0];
    for (int i = 0; i < 1000; ++i) {
        const auto copy = New<MailData>(mail);
        // Gives the copies Ids of their own: the pattern's Id followed by -0 up to -999.
        copy->Id += "-" + std::to_string(i);
        box()->AddMail(copy);
    }
    // The copies went into the mailbox after the tab had opened, so the tab has to be filled again
    // to show them.
    tab()->Populate();
    for (int i = 0; i < 300; ++i) RunSettledFrame();
    state.counters["height"] = tab()->scrollerController->myScroller->GetScrollSize();
    TimeScrolling(state, *tab()->scrollerController);
}
BENCHMARK(ScrollMails)->Unit(benchmark::kMillisecond)->Iterations(1000)->UseManualTime();

// The same of a hundred contests.
static void ScrollContests(benchmark::State& state)
{
    Clock::StepBy(1 / 60.0);
    BenchGame game(state);
    if (!game.ReachesHome()) return;
    game.Settle();
    // A reference to the manager's own list, so what is added below lands there. That happens
    // before the screen is pushed, so the screen opens on the long list.
    List<Ptr<RBEEventData>>& contests = RBEManager::Instance()->lastRBEEvents;
    if (!game.RunUntil([&] { return !contests.empty(); }, "no contests come")) return;
    // The index trails the growing end, so it stays in range once there is one contest. From 3
    // contests, the fourth entry repeats the first, and the entries share their objects.
    for (size_t i = 0; contests.Count() < 100; ++i) contests.Add(contests[i]);
    UIManager::Instance()->QueuePush("frontEnd_rbe_event_list");
    if (!game.RunUntil([] { return bool(FindOnStack<RBEEventListController>()); }, "the list does not open")) return;
    game.Settle();
    for (int i = 0; i < 300; ++i) RunSettledFrame();
    const Ref<MultiViewScrollerController> list = FindOnStack<RBEEventListController>()->mMultiScroller;
    state.counters["height"] = list->myScroller->GetScrollSize();
    TimeScrolling(state, *list);
}
BENCHMARK(ScrollContests)->Unit(benchmark::kMillisecond)->Iterations(1000)->UseManualTime();
