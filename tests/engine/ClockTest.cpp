#include "engine/system/Clock.h"
#include "engine/system/App.h"
#include "tests/support/TestRun.h"

#include <gtest/gtest-spi.h>

static int physicsRuns;
static const bool hooked = OnStep(FrameStep::Physics, [] { physicsRuns++; });

struct ClockTest : EngineTest {
    ClockTest() { physicsRuns = 0; }
};

TEST_F(ClockTest, StepsMoveAllClocksTogether)
{
    Clock::SetDevice(1'000'000);
    const double start = Clock::Real();
    int64_t frames = Clock::FrameCount();
    Seconds(60);
    EXPECT_GE(Clock::Game(), 60);
    EXPECT_NEAR(Clock::Game(), 60, 1e-5);
    EXPECT_EQ(Clock::Unscaled() - start, Clock::Game());
    EXPECT_EQ(Clock::Real() - start, Clock::Game());
    EXPECT_NEAR(Clock::DeviceMicroseconds(), 61'000'000, 2000);
    EXPECT_EQ(Clock::FrameCount() - frames, 3600);
    EXPECT_EQ(physicsRuns, 3000);
}

TEST_F(ClockTest, ScaleMovesGameTimeAlone)
{
    Clock::SetScale(0);
    Seconds(1);
    EXPECT_EQ(Clock::Game(), 0);
    EXPECT_EQ(Clock::GameDelta(), 0);
    EXPECT_EQ(physicsRuns, 0);
    EXPECT_GE(Clock::Unscaled(), 1);

    Clock::SetScale(2);
    Seconds(1);
    EXPECT_NEAR(Clock::Game(), 2, 1e-6);
    EXPECT_EQ(physicsRuns, 100);
}

TEST_F(ClockTest, APauseStopsAllButRealTime)
{
    Frames(1);
    int64_t frames = Clock::FrameCount();
    double game = Clock::Game();
    App::SetPaused(true);
    Seconds(5);
    EXPECT_EQ(Clock::FrameCount(), frames);
    EXPECT_EQ(Clock::Game(), game);
    EXPECT_GE(Clock::Real(), 5);

    App::SetPaused(false);
    Frames(1);
    EXPECT_EQ(Clock::GameDelta(), 1 / 60.0f);
    EXPECT_EQ(Clock::Unscaled(), Clock::Real());
}

TEST_F(ClockTest, AStepMayHaveAnyLength)
{
    Clock::StepBy(1.5);
    Frames(1);
    EXPECT_EQ(Clock::GameDelta(), 1.5f);
    EXPECT_EQ(physicsRuns, 75);
}

TEST(TestRun, FailsOnErrorsThatNobodyExpects)
{
    EXPECT_NONFATAL_FAILURE(
        {
            TestRun run;
            LogError("bad table");
        },
        "bad table");
    EXPECT_NONFATAL_FAILURE(
        {
            TestRun run;
            run.ExpectError("bad table");
        },
        "No error was logged");
    TestRun run;
    LogError("bad table");
    run.ExpectError("table");
}
