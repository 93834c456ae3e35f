#pragma once
#include "engine/core/DateTime.h"
#include "engine/core/List.h"
#include "engine/core/Task.h"

#include <functional>
#include <limits>

// How often something is tried again, and after which waits.
//
//     co_await RunWithRetries({.baseDelay = Duration::FromSeconds(0.5), .fastFirst = true}, [=] { return SendOnce(batch); });
//     RetryPolicy{.maxRetries = 3}.Handle<std::system_error>().Run([&] { Save(file); });
struct RetryPolicy {
    enum class Strategy { Exponential, Fixed, Polinomial, Linear };

    int maxRetries = 0; // 0: without end
    Duration baseDelay = Duration::FromTicks(Duration::kSecond);
    Duration maxDelay = Duration::FromTicks(std::numeric_limits<int64_t>::max());
    float scaleFactor = 1;
    double jitter = 0; // a wait grows by up to this share of itself
    bool fastFirst = false;
    int exponent = 0;
    List<Duration> sequence; // for Fixed
    Strategy strategy = Strategy::Exponential;

    // Retries count from 0, the first one after the first failure.
    bool ShouldRetry(int retry) const { return retry >= 0 && (maxRetries == 0 || retry < maxRetries); }
    Duration DelayTime(int retry) const;

    // What fails by throwing is tried again after an error that is handled, or derived from one. Any other reaches the caller at once,
    // and so does the last.
    template <class Error>
    RetryPolicy& Handle()
    {
        handled.Add([](const std::exception& error) { return dynamic_cast<const Error*>(&error) != nullptr; });
        return *this;
    }
    void Run(const std::function<void()>& action) const; // waits on its thread: not for the main one
    Task<> RunAsync(std::function<Task<>()> action) const;

    List<bool (*)(const std::exception&)> handled;
};

enum class RoutineResult { OK, ERROR_RETRAYABLE, ERROR_NO_RETRAYABLE };

// The last attempt's result.
Task<RoutineResult> RunWithRetries(RetryPolicy policy, std::function<Task<RoutineResult>()> attempt);
