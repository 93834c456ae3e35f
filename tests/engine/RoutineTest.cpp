/*
 * Exercises routines, coroutines that a host runs frame by frame, from their waits and failures to
 * stopping, nesting and hosting by components. Actor's routines write to its log or add to its
 * value, and Banner's change shown, so a test starts some, advances the clock with Frames and
 * compares. A routine runs up to its first wait inside the start call; a stopped one is destroyed
 * together with its locals, which the Hold guard makes visible as "released". One frame is a
 * sixtieth of a second unless a test sets the clock otherwise.
 */
#include "engine/core/Routine.h"

#include "engine/core/RoutineRun.h"
#include "engine/core/Task.h"
#include "engine/scene/Instantiate.h"
#include "engine/scene/SendMessage.h"
#include "engine/system/Clock.h"
#include "tests/support/TestRun.h"

#include <cfloat>

namespace {
// Writes down what happens, and when a guard lets go.
struct Actor : Object {
    std::string log;
    int value = 0;
    bool ready = false;
    RoutineHandle own;

    struct Hold {
        Actor& actor;
        ~Hold() { actor.log += "released "; }
    };

    Routine Wait(RoutineWait wait)
    {
        Hold hold{*this};
        log += "began ";
        co_await wait;
        log += "ended ";
    }
    Routine WaitUntilReady()
    {
        // Each question adds one to value until it has passed 100. Starting at 3, as the second
        // half of the test does, 98 questions get false and the 99th, at 101, throws.
        co_await Until([this] { return ready ? true : value++ > 100 ? throw std::runtime_error("too long") : false; });
        log += "ready ";
    }
    // inner is kept in this routine's frame, so stopping the outer one destroys the inner one with
    // it. An error of the inner one arrives here as an exception.
    Routine Outer(Routine inner)
    {
        Hold hold{*this};
        try {
            co_await std::move(inner);
            log += "outer ";
        } catch (const std::exception& error) {
            log += std::string(error.what()) + " ";
        }
    }
    Routine Fail(std::string text)
    {
        co_await NextFrame();
        throw std::runtime_error(text);
    }
    Routine AwaitHandle(RoutineHandle other)
    {
        co_await other;
        log += "after ";
    }
    Routine StopItself()
    {
        Hold hold{*this};
        co_await NextFrame();
        // Stop clears the handle at once but does not break off a routine that is running: the
        // code goes on to the next co_await and ends there.
        own.Stop();
        log += own ? "runs " : "stopped ";
        co_await NextFrame();
        log += "never ";
    }
    Routine Nothing() { co_return; }
    Routine CountInRow(int times)
    {
        for (int i = 0; i < times; i++) {
            co_await Nothing();
            value++;
        }
    }
    Routine CountInside(int depth)
    {
        // Only the innermost level waits; then each level adds one on the way out, depth + 1 in
        // all.
        if (depth > 0) co_await CountInside(depth - 1);
        else co_await NextFrame();
        value++;
    }
    Routine StartThree()
    {
        StartRoutineOn(*this, Tick(1));
        StartRoutineOn(*this, StartTwo());
        // The wait keeps this routine, and so its handle, alive; those it started are not awaited
        // and run on their own.
        co_await ::Seconds(10);
    }
    Routine StartTwo()
    {
        StartRoutineOn(*this, Tick(10));
        StartRoutineOn(*this, Tick(100));
        // Ends at once, yet its two ticks still belong to the family that StopWithStarted on
        // StartThree ends.
        co_return;
    }
    Routine Tick(int amount)
    {
        for (;;) {
            co_await NextFrame();
            value += amount;
        }
    }
};

class Banner : public Component {
    COMPONENT(Banner, Component)
public:
    Routine Show(float seconds)
    {
        shown++;
        co_await ::Seconds(seconds);
        shown--;
    }
    Routine Blink()
    {
        shown += 10;
        co_await ::Seconds(1);
        GetObject().SetActive(false); // which ends this routine, too
        shown += 100;
        co_await ::Seconds(0);
        shown += 1000;
    }
    Routine Carousel()
    {
        for (;;) {
            shown++;
            co_await ::Seconds(0.1f);
        }
    }
    Routine Vanish()
    {
        DestroyNow(&GetObject());
        co_await NextFrame();
        shown++;
    }
    // Show counts in ones and Blink in tens and hundreds, so the sum tells who got how far; a 1000
    // would mean that Blink outlived the switching off of its object.
    int shown = 0;
    HeldRoutine carousel;
};
DESCRIBE(Banner)
{
    OPERATIONS(Show, Blink)
    HOLDS(carousel)
}

struct RoutineTest : EngineTest {
    Actor actor;
    RoutineHandle Start(Routine routine) { return StartRoutineOn(actor, std::move(routine)); }
    std::string TakeLog() { return std::exchange(actor.log, ""); }
    // The guards write to actor.log as they are destroyed, so the routines must end here, while
    // actor still exists.
    ~RoutineTest() override { RoutineRun::StopAll(); }
};
}

TEST_F(RoutineTest, WaitsEndInTime)
{
    struct Case {
        const char* name;
        RoutineWait wait;
        float scale;
        int frames; // after which it has ended; -1: never
    } cases[] = {
        {"next frame", NextFrame(), 1, 1},
        {"nothing", ::Seconds(0), 1, 1},
        {"a moment", ::Seconds(0.1f), 1, 6},
        {"half speed", ::Seconds(0.1f), 0.5f, 12},
        {"real time in a pause", RealSeconds(0.5f), 0, 30},
        {"game time in a pause", ::Seconds(0.1f), 0, -1},
        {"end of frame", EndOfFrame(), 1, 1},
        {"less than nothing", ::Seconds(-1), 1, 1},
        {"never", ::Seconds(FLT_MAX), 1, -1},
        {"68 years", RealSeconds(2147483648.0), 1, -1},
    };
    for (const Case& c : cases) {
        Clock::SetScale(c.scale);
        RoutineHandle handle = Start(actor.Wait(c.wait));
        EXPECT_EQ(TakeLog(), "began ") << c.name;
        // One frame short of the end it must still run, so a wait that ends early fails as well as
        // one that ends late.
        Frames(c.frames < 0 ? 100 : c.frames - 1);
        EXPECT_TRUE(handle) << c.name;
        if (c.frames > 0) {
            Frames(1);
            EXPECT_FALSE(handle) << c.name;
            EXPECT_EQ(TakeLog(), "ended released ") << c.name;
        }
        handle.Stop();
        TakeLog();
    }
}

TEST_F(RoutineTest, AWaitOfWeeksEndsOnTime)
{
    // A frame is now an hour: 3 weeks are 504 frames, and 503 are not enough.
    Clock::StepBy(3600);
    RoutineHandle handle = Start(actor.Wait(::Seconds(3 * 7 * 86400)));
    Frames(3 * 7 * 24 - 1);
    EXPECT_TRUE(handle);
    Frames(1);
    EXPECT_FALSE(handle);
}

TEST_F(RoutineTest, AConditionIsAskedOncePerFrameAndMayFail)
{
    Start(actor.WaitUntilReady());
    Frames(3);
    EXPECT_EQ(actor.value, 3);
    actor.ready = true;
    Frames(1);
    EXPECT_EQ(TakeLog(), "ready ");

    actor.ready = false;
    Start(actor.Outer(actor.WaitUntilReady()));
    Frames(100);
    EXPECT_EQ(TakeLog(), "too long released ");
}

TEST_F(RoutineTest, AnAwaitedRoutineIsPartOfItsCaller)
{
    Start(actor.Outer(actor.Fail("lost")));
    Frames(1);
    EXPECT_EQ(TakeLog(), "lost released ");

    RoutineHandle handle = Start(actor.Outer(actor.Wait(::Seconds(1))));
    Frames(1);
    handle.Stop();
    EXPECT_EQ(TakeLog(), "began released released ");
    Frames(100);
    EXPECT_EQ(TakeLog(), "");
}

TEST_F(RoutineTest, AnAwaitedHandleMayFailOrStop)
{
    ExpectError("lost");
    // The error of a started routine is logged and does not reach the one awaiting its handle,
    // which simply goes on.
    Start(actor.AwaitHandle(Start(actor.Fail("lost"))));
    Frames(1);
    EXPECT_EQ(TakeLog(), "after ");

    RoutineHandle other = Start(actor.Wait(::Seconds(1)));
    Start(actor.AwaitHandle(other));
    other.Stop();
    EXPECT_EQ(TakeLog(), "began released ");
    Frames(1);
    EXPECT_EQ(TakeLog(), "after ");
    Start(actor.AwaitHandle(other));
    EXPECT_EQ(TakeLog(), "after ");
}

TEST_F(RoutineTest, OneThatStopsItselfRunsToItsNextWait)
{
    // StopItself reads own only after its first frame, when this assignment is done.
    actor.own = Start(actor.StopItself());
    Frames(3);
    EXPECT_EQ(TakeLog(), "stopped released ");
}

TEST_F(RoutineTest, ManyThatNeverWaitNeedNoStack)
{
    Start(actor.CountInRow(300'000));
    EXPECT_EQ(actor.value, 300'000);

    actor.value = 0;
    Start(actor.CountInside(300'000));
    Frames(1);
    EXPECT_EQ(actor.value, 300'001);
    // Stopping right away destroys 300001 nested routines, which must not use up the stack either.
    Start(actor.CountInside(300'000)).Stop();
}

TEST_F(RoutineTest, TheHostEndsWhatItHosts)
{
    RoutineHandle handle = Start(actor.Outer(actor.Wait(::Seconds(1))));
    Task<> task = [](Actor* actor) -> Task<> {
        Actor::Hold hold{*actor};
        co_await ::Seconds(1);
    }(&actor);
    task.OwnedBy(&actor);
    // Switching the host off ends its routines, here Outer and Wait, but not a task it owns; that
    // one is rejected when the host is destroyed. Hence two releases first and a third later.
    RoutineRun::OnHostOff(actor);
    EXPECT_FALSE(handle);
    EXPECT_TRUE(task.IsPending());
    RoutineRun::OnHostDestroyed(actor);
    EXPECT_TRUE(task.IsRejected());
    EXPECT_EQ(TakeLog(), "began released released released ");
    EXPECT_EQ(actor.GetLink()->routines, 0u);
}

TEST_F(RoutineTest, StopsAWholeFamily)
{
    RoutineHandle three = Start(actor.StartThree());
    Start(actor.Tick(1000));
    Frames(1);
    EXPECT_EQ(actor.value, 1111);
    three.StopWithStarted();
    Frames(1);
    EXPECT_EQ(actor.value, 2111);
}

TEST_F(RoutineTest, RunsToItsEndAtOnce)
{
    Promise<int> load;
    // FinishBy gives RunToEnd a way to settle the promise instead of waiting for it; a promise
    // without one, as in the last line, makes it throw logic_error.
    load.FinishBy([load = &load] { load->Resolve(7); });
    auto all = [](Actor* actor, Promise<int> load) -> Routine {
        co_await actor->Wait(::Seconds(100));
        actor->value = co_await load;
        co_await [](Actor* actor) -> Task<> {
            co_await EndOfFrame();
            actor->value++;
        }(actor);
    };
    RunToEnd(all(&actor, load));
    EXPECT_EQ(TakeLog(), "began ended released ");
    // 7 from load, and one more from the task awaited last.
    EXPECT_EQ(actor.value, 8);
    EXPECT_THROW(RunToEnd(actor.Fail("lost")), std::runtime_error);
    EXPECT_THROW(RunToEnd(all(&actor, Promise<int>())), std::logic_error);
}

TEST_F(RoutineTest, AComponentHostsWhileItsObjectIsActive)
{
    SceneObject& object = SceneObject::Make("Banner");
    auto& banner = object.AddComponent<Banner>();
    banner.StartRoutine(banner.Show(1));
    banner.SetComponentEnabled(false);
    Frames(60);
    EXPECT_EQ(banner.shown, 0);

    RoutineHandle blink = banner.StartRoutine("Blink");
    EXPECT_TRUE(blink);
    // 60 frames for the second, and one more in which a routine wrongly left alive would add 1000:
    // 10 + 100 is expected.
    Frames(61);
    EXPECT_FALSE(blink);
    EXPECT_EQ(banner.shown, 110);
    EXPECT_FALSE(banner.StartRoutine(banner.Show(1)));
    EXPECT_EQ(banner.shown, 110);

    object.SetActive(true);
    SendMessage(&object, "Blink");
    banner.StartRoutine("Blink");
    banner.StartRoutine(banner.Blink());
    EXPECT_EQ(banner.shown, 140);
    // The count stands at 110 + 3 × 10. The routine started from banner.Blink() has no name to be
    // stopped by, so it goes on and adds its 100, for 240.
    banner.StopRoutine("Blink");
    Frames(61);
    EXPECT_EQ(banner.shown, 240);
    ExpectError("no operation Blank");
    banner.StartRoutine("Blank");

    // A start that fails leaves its name to no other routine.
    object.SetActive(true);
    EXPECT_THROW(banner.StartRoutine("Show"), WrongType);
    SendMessage(&object, "Blink");
    banner.StopRoutine("Show");
    Frames(61);
    EXPECT_EQ(banner.shown, 350);
    DestroyNow(&object);
}

TEST_F(RoutineTest, AHeldRoutineGoesOnWhereItStopped)
{
    SceneObject& object = SceneObject::Make("Banner");
    auto& banner = object.AddComponent<Banner>();
    banner.carousel = HeldRoutine(banner.Carousel());
    Frames(10);
    EXPECT_EQ(banner.shown, 0);
    banner.carousel.Start(banner);
    Frames(6);
    EXPECT_EQ(banner.shown, 2);
    object.SetActive(false);
    Frames(60);
    object.SetActive(true);
    EXPECT_FALSE(banner.carousel.IsRunning());
    // Going on does not take up the broken-off wait again: the loop counts at once, from 2 to 3.
    banner.carousel.Start(banner);
    EXPECT_EQ(banner.shown, 3);
    Frames(6);
    EXPECT_EQ(banner.shown, 4);
    banner.carousel.Stop();
    Frames(60);
    EXPECT_EQ(banner.shown, 4);
    DestroyNow(&object);
    EXPECT_FALSE(banner.carousel);
}

TEST_F(RoutineTest, AHeldRoutineMayDestroyItsHolder)
{
    auto& banner = SceneObject::Make("Banner").AddComponent<Banner>();
    banner.carousel = HeldRoutine(banner.Vanish());
    banner.carousel.Start(banner);
    // The routine destroys its own host while it runs and is ended at its next wait, so shown
    // stays 0.
    Frames(2);
    EXPECT_EQ(banner.shown, 0);
}
