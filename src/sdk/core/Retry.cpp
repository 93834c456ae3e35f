#include "sdk/core/Retry.h"

#include "engine/core/Numbers.h"
#include "engine/core/Random.h"
#include "sdk/NorvanePlatform.h"

#include <cmath>

// Too long for a duration means as long as there is.
static Duration Ticks(double ticks)
{
    constexpr double kMost = 9.2233720368547e18;
    return Duration::FromTicks(ticks >= kMost ? std::numeric_limits<int64_t>::max() : int64_t(ticks));
}

static Duration Generate(const RetryPolicy& policy, int retry)
{
    const double base = double(policy.baseDelay.Ticks());
    switch (policy.strategy) {
    case RetryPolicy::Strategy::Exponential: return Ticks(RoundHalfEven(std::exp(retry) * base * policy.scaleFactor));
    case RetryPolicy::Strategy::Linear: return Ticks(base * (retry + 1));
    case RetryPolicy::Strategy::Fixed:
        if (policy.sequence.empty()) throw ArgumentError("a fixed policy needs a sequence");
        if (size_t(retry) >= policy.sequence.size()) return policy.sequence.back();
        return Ticks(RoundHalfEven(double(float(policy.sequence[retry].Ticks()) * policy.scaleFactor)));
    case RetryPolicy::Strategy::Polinomial: {
        const double seconds = std::pow(double(retry) * policy.baseDelay.Seconds(), policy.exponent);
        const Duration whole = Ticks(RoundHalfEven(seconds * 1000) * double(Duration::kSecond / 1000));
        return Ticks(RoundHalfEven(double(float(whole.Ticks()) * policy.scaleFactor)));
    }
    }
    return {};
}

Duration RetryPolicy::DelayTime(int retry) const
{
    if (retry < 0 || (retry == 0 && fastFirst)) return {};
    Duration delay = Generate(*this, retry);
    if (jitter != 0) delay = Ticks(((1 - Random::Double()) * jitter + 1) * double(delay.Ticks()));
    return std::min(delay, maxDelay);
}

static Task<RoutineResult> Run(RetryPolicy policy, std::function<Task<RoutineResult>()> attempt)
{
    for (int retry = 0;; retry++) {
        const RoutineResult result = co_await attempt();
        if (result != RoutineResult::ERROR_RETRAYABLE || !policy.ShouldRetry(retry)) co_return result;
        co_await Seconds(float(policy.DelayTime(retry).TotalSeconds()));
    }
}

Task<RoutineResult> RunWithRetries(RetryPolicy policy, std::function<Task<RoutineResult>()> attempt)
{
    return Run(std::move(policy), std::move(attempt)).OwnedBy(NorvanePlatform::Instance().get()); // it outlives a reload of the game
}
