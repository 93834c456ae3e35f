/*
 * Checks how promises settle, chain and combine, and how coroutine tasks answer through the same
 * callbacks. The fixture's callbacks append words to one log, so each expected string proves both
 * which callbacks ran and in what order. Promises settle inside the Resolve or Reject call, while
 * a task that waits needs Frames to move the clock on.
 */
#include "engine/core/Promise.h"

#include "engine/core/Task.h"
#include "tests/support/TestRun.h"

struct PromiseTest : EngineTest {
    std::string log;
    Callback<const int&> Note()
    {
        return [this](const int& value) { log += std::to_string(value) + " "; };
    }
    Callback<const std::exception&> NoteError()
    {
        return [this](const std::exception& error) { log += std::string(error.what()) + " "; };
    }
    std::string TakeLog() { return std::exchange(log, ""); }
};

TEST_F(PromiseTest, SettlesOnceInsideTheCall)
{
    Promise<int> promise;
    promise.Then(Note()).Then(Note()).Catch(NoteError()).Finally([this] { log += "finally "; });
    promise.Resolve(1);
    EXPECT_EQ(TakeLog(), "1 1 finally ");
    // Once settled, a promise ignores a later value or error, and a late Then is told the first
    // value at once: 1, not 2.
    promise.Resolve(2);
    promise.Reject(std::runtime_error("late"));
    promise.Then(Note());
    EXPECT_EQ(TakeLog(), "1 ");

    Promise<int> lost;
    lost.Then(Note()).Catch(NoteError());
    lost.Reject(std::runtime_error("lost"));
    EXPECT_EQ(TakeLog(), "lost ");
}

TEST_F(PromiseTest, AFailingCallbackDoesNotStopTheOthers)
{
    ExpectError("broken");
    Promise<int> promise;
    promise.Then([](const int&) { throw std::runtime_error("broken"); }).Then(Note());
    promise.Resolve(3);
    EXPECT_EQ(TakeLog(), "3 ");
}

TEST_F(PromiseTest, ChainsAndCombines)
{
    Promise<std::string> text;
    Promise<int> length = text.Chain([](const std::string& t) { return int(t.size()); });
    Promise<int> later;
    // Chain waits for the promise its callback returns, so inner stays open until later is
    // resolved: 4 + 38 gives 42.
    Promise<int> inner = length.Chain([=](int) { return later; });
    Promise<int> failed = length.Chain([](int) -> int { throw std::runtime_error("no"); }).Chain([](int i) { return i; });
    WhenAll<int>({length, inner}).Then([this](const List<int>& both) { log += "both" + std::to_string(both[0] + both[1]) + " "; });
    WhenAll<int>({length, failed}).Catch(NoteError());
    text.Resolve("four");
    EXPECT_EQ(TakeLog(), "no ");
    later.Resolve(38);
    EXPECT_EQ(TakeLog(), "both42 ");
}

TEST_F(PromiseTest, TasksStartAtOnceAndAnswerLater)
{
    auto add = [this](int a, int b) -> Task<int> {
        log += "began ";
        co_await ::Seconds(0.1f);
        if (b < 0) throw std::runtime_error("negative");
        co_return a + b;
    };
    auto twice = [&](int a) -> Task<int> { co_return co_await add(a, a) + co_await add(a, 0); };
    twice(2).Then(Note());
    EXPECT_EQ(TakeLog(), "began ");
    // 0.1 s takes 6 frames. The second add starts only when the first has answered, so the sum (2
    // + 2) + (2 + 0) comes after 12.
    Frames(6);
    EXPECT_EQ(TakeLog(), "began ");
    Frames(6);
    EXPECT_EQ(TakeLog(), "6 ");

    // An error is logged when nobody was told of it.
    add(1, -1).Catch(NoteError());
    Frames(6);
    EXPECT_EQ(TakeLog(), "began negative ");
    ExpectError("negative");
    add(1, -1);
    Frames(6);

    // Those who await a cancelled one hear of it; nobody logs it.
    Task<int> inner = add(1, 1);
    // The task comes in as a parameter, which the coroutine's frame keeps; a capture would die
    // with the lambda at the end of this statement.
    auto outer = [](Task<int> inner) -> Task<int> { co_return co_await inner; }(inner);
    outer.Catch(NoteError());
    inner.Cancel();
    Frames(1);
    EXPECT_EQ(TakeLog(), "began began cancelled ");

    inner = add(1, 1);
    [](Task<int> inner) -> Task<> { co_await inner; }(inner);
    inner.Cancel();
    Frames(1);
    EXPECT_FALSE(Logged("cancelled"));
}
