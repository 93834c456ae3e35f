#include "core/MainThread.h"
#include "core/ReadyEventDispatcher.h"
#include "core/RoutineUtils.h"
#include "core/ZQXDictionary.h"
#include "core/ZQXRoutineManager.h"
#include "engine/core/Errors.h"
#include "engine/scene/Instantiate.h"
#include "engine/system/Clock.h"
#include "tests/support/TestRun.h"

#include <atomic>
#include <thread>

namespace {

class Diver : public Component {
    COMPONENT(Diver, Component)
public:
    Routine Dive()
    {
        co_await NextFrame();
        ++dives;
    }
    Routine Sink()
    {
        co_await NextFrame();
        throw std::runtime_error("no air");
    }
    int dives = 0;
};
DESCRIBE(Diver) {}

}

TEST(MainThread, DoesWhatOtherThreadsHandOver)
{
    TestRun run;
    MainThread& main = SceneObject::Make("MainThread").AddComponent<MainThread>();
    Diver& diver = SceneObject::Make("Diver").AddComponent<Diver>();
    std::string order;
    std::atomic<bool> blocked = true;

    main.Call([&] {
        order += "a";
        main.Call([&] { order += "d"; }); // comes a frame later
    });
    main.Call([] { throw std::runtime_error("broken action"); });
    main.CallCoroutine(Bind(&diver, &Diver::Dive));
    run.ExpectError("broken action");
    std::thread worker([&] {
        main.CallAndBlock([&] { order += "b"; });
        blocked = false;
    });
    while (order.find('b') == std::string::npos) run.Frames(1); // the worker joins one of the next batches
    worker.join();
    EXPECT_FALSE(blocked);
    run.Frames(2);
    EXPECT_EQ(order.front(), 'a');
    EXPECT_EQ(diver.dives, 1);

    // The routine of an inactive object runs elsewhere.
    diver.GetObject().SetActive(false);
    main.CallCoroutine(Bind(&diver, &Diver::Dive));
    run.Frames(3);
    EXPECT_EQ(diver.dives, 2);
    EXPECT_THROW(main.CallAndBlock(nullptr), ArgumentError);
    EXPECT_THROW(main.CallAndBlock([] {}), ArgumentError);
}

TEST(MainThread, LetsGoWhoeverWaitsWhenItEnds)
{
    TestRun run;
    MainThread& main = SceneObject::Make("MainThread").AddComponent<MainThread>();
    std::atomic<bool> asked = false;
    std::thread worker([&] {
        asked = true;
        main.CallAndBlock([] {});
    });
    while (!asked) std::this_thread::yield();
    std::this_thread::sleep_for(std::chrono::milliseconds(5));
    DestroyNow(&main);
    worker.join();
}

TEST(ZQXRoutineManager, YieldsOnceForEachFrameThatWorkHasUsedUp)
{
    TestRun run;
    ZQXRoutineManager::Instance();
    run.Frames(3);
    EXPECT_FALSE(ZQXRoutineManager::ShouldYield()) << "the frame has only begun";
    ZQXRoutineManager::Instance()->SetComponentEnabled(false); // as if one frame lasted for two
    run.Frames(2);
    EXPECT_TRUE(ZQXRoutineManager::ShouldYield());
    EXPECT_FALSE(ZQXRoutineManager::ShouldYield());
}

TEST(RoutineUtils, HandErrorsToCallbacks)
{
    TestRun run;
    Diver& diver = SceneObject::Make("Diver").AddComponent<Diver>();
    std::string caught;
    int done = 0;
    diver.StartRoutine(RoutineUtils::Try(diver.Sink(), [&](const std::exception& error) { caught = error.what(); }));
    RoutineUtils::StartThrowingCoroutine(diver, diver.Sink(), [&](const std::exception* error) { done += error ? 1 : 10; });
    RoutineUtils::StartThrowingCoroutine(diver, diver.Dive(), [&](const std::exception* error) { done += error ? 1 : 10; });
    run.Frames(2);
    EXPECT_EQ(caught, "no air");
    EXPECT_EQ(done, 11);
}

TEST(EventDispatcher, TellsLateListenersAtOnce)
{
    int calls = 0;
    const Callback<> listener = [&] { ++calls; };
    EventDispatcher<> dispatcher;
    dispatcher.FireEvent();
    dispatcher.AddListener(listener);
    dispatcher.AddListener(listener); // the very same one
    dispatcher.FireEvent();
    EXPECT_EQ(calls, 1);
    dispatcher.RemoveListener(listener);
    EXPECT_FALSE(dispatcher.HasListeners());

    ReadyEventDispatcher ready;
    ready.AddListener(listener);
    ready.FireEvent();
    ready.AddListener(listener);
    ready.FireEvent();
    EXPECT_EQ(calls, 3);
}

TEST(ZQXDictionary, KeepsTextsInOrder)
{
    ZQXDictionary dictionary;
    dictionary.SetValue("ERROR_ID", 0);
    EXPECT_FALSE(dictionary.isValid());
    dictionary.SetValue("ERROR_MSG", "x");
    EXPECT_TRUE(dictionary.isValid());
    dictionary.SetValue("ERROR_MSG", "y");
    EXPECT_EQ(dictionary.entries.size(), 2);
    EXPECT_EQ(dictionary.GetValueAsString("ERROR_MSG"), "y");
    EXPECT_EQ(dictionary.GetValueAsInt("ERROR_MSG"), 0);
    dictionary.SetValue("f", 0.5f);
    EXPECT_EQ(dictionary.GetValueAsString("f"), "0.5000000000000000");
    dictionary.SetValue("none", ValueList{});
    EXPECT_FALSE(dictionary.GetValue("none"));
    EXPECT_TRUE(dictionary.ContainsKey("none"));
}
