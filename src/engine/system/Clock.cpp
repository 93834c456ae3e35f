#include "engine/system/Clock.h"

#include "engine/system/MachineClock.h"

#include <algorithm>
#include <atomic>
#include <climits>
#include <cmath>
#include <ctime>

static const float kLongestFrame = 1 / 3.0f;

static double Monotonic()
{
    timespec now;
    clock_gettime(CLOCK_MONOTONIC, &now);
    return now.tv_sec + now.tv_nsec * 1e-9;
}

namespace {
struct State {
    double game = 0, unscaled = 0;
    float delta = 0, unscaledDelta = 0, smoothDelta = 1 / 60.0f;
    float scale = 1;
    double physics = 0; // game time not yet covered by physics steps
    int physicsSteps = 0;

    double step = 0;        // 0 on the wall clock
    double steppedReal = 0; // real time while stepped
    double start = Monotonic();
};
}

static const int kZoneOfMachine = INT_MIN;

static State clocks;
static int64_t frameCount;

// Workers read these, too.
static std::atomic<bool> isStepped = false;
static std::atomic<int64_t> deviceAhead = 0; // of the machine's clock; while stepped, the device time itself
static std::atomic<int> zoneOffset = kZoneOfMachine;

double Clock::Game() { return clocks.game; }
float Clock::GameDelta() { return clocks.delta; }
float Clock::Scale() { return clocks.scale; }
void Clock::SetScale(float scale) { clocks.scale = std::max(scale, 0.0f); }
double Clock::Unscaled() { return clocks.unscaled; }
float Clock::UnscaledDelta() { return clocks.unscaledDelta; }
float Clock::SmoothDelta() { return clocks.smoothDelta; }
int64_t Clock::FrameCount() { return frameCount; }
double Clock::Real() { return clocks.step ? clocks.steppedReal : Monotonic() - clocks.start; }
int Clock::PhysicsSteps() { return clocks.physicsSteps; }

int64_t Clock::DeviceMicroseconds() { return (isStepped ? 0 : MachineClock::Microseconds()) + deviceAhead; }

int Clock::ZoneOffset(int64_t unixSeconds)
{
    if (const int offset = zoneOffset; offset != kZoneOfMachine) return offset;
    time_t moment = unixSeconds;
    tm local;
    return localtime_r(&moment, &local) ? local.tm_gmtoff : 0;
}

// Binary fractions, so that sums stay exact and the clocks never drift apart.
static const double kGrain = std::ldexp(1, -30);

void Clock::StepBy(double seconds)
{
    double real = std::floor(Real() / kGrain) * kGrain;
    int64_t device = DeviceMicroseconds();
    clocks.step = std::ceil(seconds / kGrain) * kGrain; // rounded up: 60 steps of 1/60 s make a full second
    clocks.unscaled = clocks.steppedReal = real;
    clocks.start = Monotonic() - real;
    isStepped = clocks.step > 0;
    SetDevice(device);
}

bool Clock::IsStepped() { return isStepped; }

void Clock::SetDevice(int64_t microseconds) { deviceAhead = clocks.step ? microseconds : microseconds - MachineClock::Microseconds(); }
void Clock::SetZoneOffset(int seconds) { zoneOffset = seconds; }
void Clock::Reset()
{
    clocks = State();
    isStepped = false;
    deviceAhead = 0;
    zoneOffset = kZoneOfMachine;
}

void Clock::Rest()
{
    if (!IsStepped()) return; // workers read the device's time meanwhile
    clocks.steppedReal += clocks.step;
    deviceAhead += std::llround(clocks.step * 1e6);
}

void Clock::BeginFrame()
{
    frameCount++;
    Rest();
    double passed = Real() - clocks.unscaled;
    clocks.unscaled += passed;
    clocks.unscaledDelta = float(passed);

    double game = (clocks.step ? clocks.step : std::min<double>(passed, kLongestFrame)) * clocks.scale;
    clocks.game += game;
    clocks.delta = float(game);
    clocks.smoothDelta += (clocks.delta - clocks.smoothDelta) * 0.2f;

    clocks.physics += game;
    clocks.physicsSteps = int(std::min(clocks.physics / kPhysicsStep, 1e6));
    clocks.physics -= clocks.physicsSteps * double(kPhysicsStep);
}
