/*
 * Measures the chat when its global channel holds 5,000 lines: the frames while it scrolls, the
 * longest frame while it opens, and the longest after one more line. Say puts made-up entries
 * straight into the channel, without the server. Both benchmarks reach the home and settle first,
 * then fill the channel before the chat opens, so that the opening has to cope with the full
 * length.
 */
#include "app/profile/StackCountManager.h"
#include "bench/BenchGame.h"
#include "engine/scene/Find.h"
#include "engine/ui/RecyclingList.h"
#include "social/ChatChannel.h"
#include "social/ChatChannelManager.h"
#include "social/ChatScrollerController.h"
#include "ui/stack/UIManager.h"

// For whoever has said 5,000 things.
struct Talking : ChatChannel {
    using ChatChannel::AddChatEntry;
};
// The pointer taken through Talking has the type of a ChatChannel member, so it works on a channel
// that is not itself a Talking.
static void Say(int number)
{
    const auto entry = New<ChatEntryInfo>();
    entry->UDID = "person-" + std::to_string(number % 40);
    entry->UserName = "Person " + std::to_string(number % 40);
    // 0 to 89 filler letters make lines of different lengths: number 3 gets 21 times the letter d.
    entry->Message = "Line " + std::to_string(number) + std::string(size_t(number * 7 % 90), 'a' + char(number % 26)) + " and on it goes";
    entry->TimestampSubmissionMS += number;
    (*ChatChannelManager::Instance()->GetChannel(ChatChannelType::GLOBAL).*(&Talking::AddChatEntry))(entry);
}

static constexpr int kLines = 5000;

static Ref<ChatScrollerController> OpenChat(BenchGame& game)
{
    UIManager::Instance()->QueuePush("frontEnd_chat");
    const auto find = [] {
        const Ref<SceneObject> list = FindObject("frontEnd_chat(Clone)/Column/Body/Lines/List");
        return list ? list->GetComponent<ChatScrollerController>() : nullptr;
    };
    // The list is looked up anew each time, since it is null until the screen's objects exist. It
    // counts as open from 1,000 entries on.
    if (!game.RunUntil([&] { return find() && find()->GetData().Count() >= 1000; }, "the chat does not open")) return nullptr;
    return find();
}

// A frame in which a chat of 5,000 lines moves by a finger's width, without drawing it. It may take 1 ms.
static void ScrollChat(benchmark::State& state)
{
    Clock::StepBy(1 / 60.0);
    BenchGame game(state);
    if (!game.ReachesHome()) return;
    game.Settle();
    for (int i = 0; i < kLines; ++i) Say(i);
    const Ref<ChatScrollerController> list = OpenChat(game);
    if (!list) return;
    for (int i = 0; i < 300; ++i) RunSettledFrame();
    TimeScrolling(state, *list);
}
BENCHMARK(ScrollChat)->Unit(benchmark::kMillisecond)->Iterations(1000)->UseManualTime();

// The frame in which such a chat opens, and one in which somebody says something more.
static void OpenLongChat(benchmark::State& state)
{
    Clock::StepBy(1 / 60.0);
    BenchGame game(state);
    if (!game.ReachesHome()) return;
    game.Settle();
    for (int i = 0; i < kLines; ++i) Say(i);
    for (auto _ : state) {
        double longest = 0, another = 0;
        UIManager::Instance()->QueuePush("frontEnd_chat");
        // The costly frame may be any of the first 120 after the push.
        for (int frame = 0; frame < 120; ++frame) longest = std::max(longest, RunSettledFrame());
        for (int i = 0; i < 20; ++i) {
            // Numbers go on from 5000 to 5019, one line a frame.
            Say(kLines + i);
            another = std::max(another, RunSettledFrame());
        }
        state.counters["another line, ms"] = another;
        state.SetIterationTime(longest / 1000);
    }
}
BENCHMARK(OpenLongChat)->Unit(benchmark::kMillisecond)->Iterations(1)->UseManualTime();
