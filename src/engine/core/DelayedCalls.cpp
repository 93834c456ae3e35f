#include "engine/core/DelayedCalls.h"

#include "engine/core/ClassInfo.h"
#include "engine/core/Guard.h"
#include "engine/core/Log.h"
#include "engine/system/Clock.h"
#include "engine/system/Frame.h"

#include <algorithm>

namespace {
struct DelayedCall {
    Ref<Object> object;
    std::string operation;
    double due;
    float interval;
    int64_t frame; // it waits for a later one
    bool IsOf(const Ref<Object>& other, const std::string& name) const { return object == other && (name.empty() || name == operation); }
};
}

static std::vector<DelayedCall> s_calls;

static void RunDelayedCalls()
{
    // By index, since a call may add and cancel calls; what is cancelled loses its object and goes afterwards.
    double now = Clock::Game();
    for (size_t i = 0, count = s_calls.size(); i < count; i++) {
        if (now < s_calls[i].due || s_calls[i].frame == Clock::FrameCount() || !s_calls[i].object) continue;
        DelayedCall call = s_calls[i];
        if (call.interval > 0) s_calls[i].due = std::max(call.due + call.interval, now);
        else s_calls[i].object = nullptr;
        Guarded(call.operation, [&] { call.object->GetClass().Call(*call.object, call.operation); });
    }
    std::erase_if(s_calls, [](const DelayedCall& call) { return !call.object; });
}
static const bool s_hooked = OnStep(FrameStep::DelayedCalls, RunDelayedCalls);

void Invoke(const Ref<Object>& object, const std::string& operation, float seconds, float interval)
{
    if (!object) return;
    if (!object->GetClass().FindOperation(operation))
        return LogWarning(std::string(object->GetClass().Name()) + " has no operation " + operation);
    s_calls.push_back({object, operation, Clock::Game() + seconds - 1e-6, interval, Clock::FrameCount()});
}

void CancelInvoke(const Ref<Object>& object, const std::string& operation)
{
    for (DelayedCall& call : s_calls)
        if (call.IsOf(object, operation)) call.object = nullptr;
}

bool IsInvoking(const Ref<Object>& object, const std::string& operation)
{
    return object && std::any_of(s_calls.begin(), s_calls.end(), [&](const DelayedCall& call) { return call.IsOf(object, operation); });
}
