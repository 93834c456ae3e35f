/*
 * Checks that work given to a Worker or to the pool runs off the main thread, and that results,
 * errors and posted calls come back to it during a frame and in order. Frames(1) is the step that
 * lets the main thread receive them, so what a test expects before and after that call differs.
 * The later tests load the queue through the destructor and from several threads at once, and
 * count with atomics because the work runs elsewhere.
 */
#include "engine/core/Worker.h"

#include "engine/core/Post.h"
#include "engine/core/Task.h"
#include "tests/support/TestRun.h"

#include <numeric>
#include <thread>

struct WorkerTest : EngineTest {};

TEST_F(WorkerTest, ReturnsResultsAndErrorsToTheMainThread)
{
    std::string log;
    Worker worker("test");
    // Starts as true, so the last check also proves that the work has run.
    bool onMain = true;
    worker.Do([&] { onMain = IsMainThread(); }).Then([&] { log += "first "; });
    worker.Do([] { return std::string("second "); }).Then([&](const std::string& text) { log += IsMainThread() ? text : "wrong thread "; });
    worker.Do([]() -> int { throw std::runtime_error("third "); }).Catch([&](const std::exception& error) { log += error.what(); });
    // Even if the worker has finished by now, its callbacks wait for the frame and do not break
    // into running code.
    EXPECT_EQ(log, "");
    Frames(1);
    EXPECT_EQ(log, "first second third ");
    EXPECT_FALSE(onMain);
}

TEST_F(WorkerTest, ATaskAwaitsThePool)
{
    auto sum = [](int count) -> Task<int64_t> {
        List<Promise<int64_t>> parts;
        for (int part = 0; part < 100; part++) {
            parts.Add(RunOnPool([=] {
                std::vector<int64_t> numbers(size_t(count), part);
                return std::accumulate(numbers.begin(), numbers.end(), int64_t(0));
            }));
        }
        int64_t sum = 0;
        for (int64_t part : co_await WhenAll(parts)) sum += part;
        co_return sum;
    };
    Task<int64_t> task = sum(1000);
    EXPECT_TRUE(task.IsPending());
    Frames(1);
    // Part p adds up 1000 copies of p, so the total is 1000 * (0 + ... + 99) = 1000 * 4950. With a
    // count of 10 it is 49,500.
    EXPECT_EQ(task.Get(), 4'950'000);

    int64_t atOnce = 0;
    auto now = [&](int count) -> Routine { atOnce = co_await sum(count); };
    RunToEnd(now(10));
    EXPECT_EQ(atOnce, 49'500);
}

TEST_F(WorkerTest, StoppedWithWorkInItsQueueItFinishesIt)
{
    std::atomic<int> done = 0;
    {
        // The inner scope ends the worker while calls may still wait in its queue. done is
        // declared outside because those calls write to it until the destructor returns.
        Worker worker("test", 3);
        for (int i = 0; i < 1000; i++) worker.Do([&] { done++; });
    }
    EXPECT_EQ(done, 1000);
}

TEST_F(WorkerTest, SeveralThreadsMayGiveItTheFirstWork)
{
    struct Counted : ThreadWork {
        std::atomic<int>& atWork;
        std::atomic<int>& most;
        Counted(std::atomic<int>& atWork, std::atomic<int>& most) : atWork(atWork), most(most) {}
        void Work() override
        {
            // A second thread inside Work at the same time would raise atWork to 2. The yield
            // widens the moment in which that could show.
            most = std::max(most.load(), ++atWork);
            std::this_thread::yield();
            atWork--;
        }
        void Deliver() override {}
    };
    for (int round = 0; round < 50; round++) {
        std::atomic<int> ready = 0, atWork = 0, most = 0;
        Worker single("single");
        std::vector<std::thread> givers;
        for (int i = 0; i < 4; i++)
            givers.emplace_back([&] {
                // All four threads spin here until the last has arrived, so that their first Add
                // calls fall as close together as possible.
                for (ready++; ready < 4;) std::this_thread::yield();
                single.Add(std::make_shared<Counted>(atWork, most));
            });
        for (std::thread& giver : givers) giver.join();
        single.Stop();
        ASSERT_EQ(most, 1) << "one after another";
    }
}

TEST_F(WorkerTest, PostedCallsKeepTheirOrder)
{
    std::string log;
    Post([&] {
        log += "a";
        Post([&] { log += "d"; });
    });
    // This Worker is a temporary and ends with the statement, finishing its queue first. So "b" is
    // posted before "c", while "d" is posted in the middle of a frame and has to wait for the next
    // one.
    Worker("test").Do([&] { Post([&] { log += "b"; }); });
    Post([&] { log += "c"; });
    Frames(1);
    EXPECT_EQ(log, "abc");
    Frames(1);
    EXPECT_EQ(log, "abcd");
}
