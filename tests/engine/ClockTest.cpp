#include "engine/system/Clock.h"
#include "engine/system/Frame.h"

#include <gtest/gtest.h>

static int physicsRuns;
static const bool hung = OnStep(FrameStep::Physics, [] { physicsRuns++; });

struct ClockTest : testing::Test {
    void SetUp() override
    {
        Clock::Reset();
        Clock::StepBy(1 / 60.0);
        physicsRuns = 0;
    }
    void TearDown() override { Clock::Reset(); }
    void Run(int frames)
    {
        for (; frames > 0; frames--) RunFrame();
    }
};

TEST_F(ClockTest, StepsMoveAllClocksTogether)
{
    Clock::SetDevice(1'000'000);
    double real = Clock::Real();
    int64_t frames = Clock::FrameCount();
    Run(60 * 60);
    EXPECT_GE(Clock::Game(), 60);
    EXPECT_NEAR(Clock::Game(), 60, 1e-5);
    EXPECT_EQ(Clock::Unscaled(), Clock::Game());
    EXPECT_EQ(Clock::Real() - real, Clock::Game());
    EXPECT_NEAR(Clock::DeviceMicroseconds(), 61'000'000, 2000);
    EXPECT_EQ(Clock::FrameCount() - frames, 3600);
    EXPECT_EQ(physicsRuns, 3000);
}

TEST_F(ClockTest, ScaleMovesGameTimeAlone)
{
    Clock::SetScale(0);
    Run(60);
    EXPECT_EQ(Clock::Game(), 0);
    EXPECT_EQ(Clock::GameDelta(), 0);
    EXPECT_EQ(physicsRuns, 0);
    EXPECT_GE(Clock::Unscaled(), 1);

    Clock::SetScale(2);
    Run(60);
    EXPECT_NEAR(Clock::Game(), 2, 1e-6);
    EXPECT_EQ(physicsRuns, 100);
}

TEST_F(ClockTest, AStepMayHaveAnyLength)
{
    Clock::StepBy(1.5);
    Run(1);
    EXPECT_EQ(Clock::GameDelta(), 1.5f);
    EXPECT_EQ(physicsRuns, 75);
}
