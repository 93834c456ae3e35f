#include "engine/system/Clock.h"

#include <algorithm>
#include <cmath>
#include <ctime>
#include <optional>

static const float kLongestFrame = 1 / 3.0f;

static double Monotonic()
{
    timespec now;
    clock_gettime(CLOCK_MONOTONIC, &now);
    return now.tv_sec + now.tv_nsec * 1e-9;
}

static int64_t DeviceNow()
{
    timespec now;
    clock_gettime(CLOCK_REALTIME, &now);
    return now.tv_sec * 1'000'000LL + now.tv_nsec / 1000;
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
    int64_t deviceAhead = 0; // of the machine's clock; while stepped, the device time itself
    std::optional<int> zoneOffset;
};
}

static State s;
static int64_t frameCount;

double Clock::Game() { return s.game; }
float Clock::GameDelta() { return s.delta; }
float Clock::Scale() { return s.scale; }
void Clock::SetScale(float scale) { s.scale = std::max(scale, 0.0f); }
double Clock::Unscaled() { return s.unscaled; }
float Clock::UnscaledDelta() { return s.unscaledDelta; }
float Clock::SmoothDelta() { return s.smoothDelta; }
int64_t Clock::FrameCount() { return frameCount; }
double Clock::Real() { return s.step ? s.steppedReal : Monotonic() - s.start; }
float Clock::UnscaledPhysicsStep() { return s.scale > 0 ? kPhysicsStep / s.scale : kPhysicsStep; }
int Clock::PhysicsSteps() { return s.physicsSteps; }

int64_t Clock::DeviceMicroseconds() { return s.step ? s.deviceAhead : DeviceNow() + s.deviceAhead; }

int Clock::ZoneOffset(int64_t unixSeconds)
{
    if (s.zoneOffset) return *s.zoneOffset;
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
    s.step = std::ceil(seconds / kGrain) * kGrain; // rounded up: 60 steps of 1/60 s make a full second
    s.unscaled = s.steppedReal = real;
    s.start = Monotonic() - real;
    SetDevice(device);
}

bool Clock::IsStepped() { return s.step > 0; }

void Clock::SetDevice(int64_t microseconds) { s.deviceAhead = s.step ? microseconds : microseconds - DeviceNow(); }
void Clock::SetZoneOffset(int seconds) { s.zoneOffset = seconds; }
void Clock::Reset() { s = State(); }

void Clock::Rest()
{
    s.steppedReal += s.step;
    s.deviceAhead += std::llround(s.step * 1e6);
}

void Clock::BeginFrame()
{
    frameCount++;
    Rest();
    double passed = Real() - s.unscaled;
    s.unscaled += passed;
    s.unscaledDelta = float(passed);

    double game = (s.step ? s.step : std::min<double>(passed, kLongestFrame)) * s.scale;
    s.game += game;
    s.delta = float(game);
    s.smoothDelta += (s.delta - s.smoothDelta) * 0.2f;

    s.physics += game;
    s.physicsSteps = int(std::min(s.physics / kPhysicsStep, 1e6));
    s.physics -= s.physicsSteps * double(kPhysicsStep);
}
