/*
 * Runs the shared part of a promise: who waits for it, its error, and how to bring it to an end
 * early. Settle takes effect once and wakes routines before it runs the calls; FinishNow pushes
 * for that when a caller cannot wait.
 */
#include "engine/core/Promise.h"

#include "engine/core/Guard.h"
#include "engine/core/RoutineRun.h"

PromiseState::~PromiseState()
{
    if (error && logsUnseenError && !m_errorSeen) Guarded("task", [this] { std::rethrow_exception(error); });
}

void PromiseState::Settle(std::exception_ptr why)
{
    if (settled) return;
    auto self = shared_from_this(); // a callback may drop the last promise
    // Set before anything is called, so that a callback that settles again changes nothing and one
    // that adds a call has it run at once.
    settled = true;
    error = std::move(why);
    finish = nullptr;
    m_waiters.WakeAll();
    for (const Callback<>& call : std::exchange(m_calls, {})) Guarded("promise", call);
}

void PromiseState::WhenSettled(Callback<> call)
{
    if (!settled) m_calls.push_back(std::move(call));
    else Guarded("promise", call);
}

void PromiseState::Await(RoutineRun& run)
{
    if (run.NeverWaits()) FinishNow();
    else m_waiters.Add(run, this);
}

// Each `finish` is taken out before it runs, since Settle clears the member.
void PromiseState::FinishNow()
{
    while (finish && !settled) std::exchange(finish, nullptr)(); // which may lead to the next one
    if (!settled) throw std::logic_error("cannot be finished at once");
}

void PromiseState::FinishAfter(List<std::weak_ptr<PromiseState>> sources)
{
    if (settled) return;
    // Held weakly because the calls of a source may hold this promise, and a counted pointer back
    // would make a ring.
    finish = [sources = std::move(sources)] {
        for (auto& source : sources)
            if (auto state = source.lock()) state->FinishNow();
    };
}

std::exception_ptr PromiseState::SeenError()
{
    m_errorSeen = true;
    return error;
}

void PromiseState::ThrowError()
{
    if (error) std::rethrow_exception(SeenError());
}

void PromiseState::TellError(const Callback<const std::exception&>& callback)
{
    if (!error) return;
    try {
        ThrowError();
    } catch (const std::exception& what) {
        callback(what);
    }
}
