#include "sdk/core/Retry.h"

#include "engine/core/Numbers.h"
#include "engine/core/Random.h"
#include "sdk/NorvanePlatform.h"

#include <algorithm>
#include <cmath>
#include <thread>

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

// ---- What throws

static bool IsTriedAgain(const RetryPolicy& policy, const std::exception& error, int retry)
{
    return policy.ShouldRetry(retry) && std::ranges::any_of(policy.handled, [&](const auto& isHandled) { return isHandled(error); });
}

void RetryPolicy::Run(const std::function<void()>& action) const
{
    for (int retry = 0;; retry++) {
        try {
            return action();
        } catch (const std::exception& error) {
            if (!IsTriedAgain(*this, error, retry)) throw;
        }
        std::this_thread::sleep_for(std::chrono::duration<double>(DelayTime(retry).TotalSeconds()));
    }
}

static Task<> RunThrowing(RetryPolicy policy, std::function<Task<>()> action)
{
    for (int retry = 0;; retry++) {
        try {
            co_await action();
            co_return;
        } catch (const std::exception& error) {
            if (!IsTriedAgain(policy, error, retry)) throw;
        }
        co_await Seconds(float(policy.DelayTime(retry).TotalSeconds()));
    }
}

Task<> RetryPolicy::RunAsync(std::function<Task<>()> action) const { return RunThrowing(*this, std::move(action)); }

// ---- What reports a result

static Task<RoutineResult> RunReporting(RetryPolicy policy, std::function<Task<RoutineResult>()> attempt)
{
    for (int retry = 0;; retry++) {
        const RoutineResult result = co_await attempt();
        if (result != RoutineResult::ERROR_RETRAYABLE || !policy.ShouldRetry(retry)) co_return result;
        co_await Seconds(float(policy.DelayTime(retry).TotalSeconds()));
    }
}

Task<RoutineResult> RunWithRetries(RetryPolicy policy, std::function<Task<RoutineResult>()> attempt)
{
    return RunReporting(std::move(policy), std::move(attempt))
        .OwnedBy(NorvanePlatform::Instance().get()); // it outlives a reload of the game
}
