#pragma once
#include "engine/core/Callback.h"
#include "engine/core/List.h"
#include "engine/core/Routine.h"

#include <optional>

// What the copies of one promise share, apart from its value. Game code uses Promise, below.
class PromiseState : public std::enable_shared_from_this<PromiseState> {
public:
    virtual ~PromiseState();

    void Settle(std::exception_ptr error = nullptr);
    void WhenSettled(Callback<> call); // at once, if it is
    void Await(RoutineRun& run);
    void FinishNow();                                            // runs `finish`; throws when that does not settle it
    void FinishAfter(List<std::weak_ptr<PromiseState>> sources); // finishing this one means finishing these
    std::exception_ptr SeenError();                              // none when resolved; from now on it is not logged as unseen
    void ThrowError();                                           // if there is one
    void TellError(const Callback<const std::exception&>& callback);

    bool settled = false;
    bool logsUnseenError = false;
    std::exception_ptr error;
    Callback<> finish; // brings the result here and now, for callers that cannot wait

private:
    bool m_errorSeen = false;
    List<Callback<>> m_calls;
    RoutineWaiters m_waiters;
};

struct Nothing {}; // the value of a promise that only says "done"

template <class T>
struct PromiseTypes {
    using Value = T;
    using Told = Callback<const T&>;
};
template <>
struct PromiseTypes<void> {
    using Value = Nothing;
    using Told = Callback<>;
};

// A result that comes later, or never. It settles once; later attempts are ignored. Callbacks run inside Resolve and
// Reject, or at once where it has settled before. Copies share one state.
//
//     LoadTables().Then(Bind(this, &StartUp::OnLoaded)).Catch(Bind(this, &StartUp::OnFailed));
//     LoadingResult result = co_await LoadTables(); // throws what it was rejected with
template <class T = void>
class Promise {
public:
    using Value = typename PromiseTypes<T>::Value;
    using Told = typename PromiseTypes<T>::Told;
    struct State : PromiseState {
        std::optional<Value> value;
    };

    Promise() : m_state(std::make_shared<State>()) {}

    bool IsPending() const { return !m_state->settled; }
    bool IsResolved() const { return m_state->settled && !m_state->error; }
    bool IsRejected() const { return m_state->settled && m_state->error; }
    const Value& Get() const { return m_state->value.value(); } // of a resolved one

    void Resolve(Value value) const
    {
        if (m_state->settled) return;
        m_state->value = std::move(value);
        m_state->Settle();
    }
    void Resolve() const
        requires std::is_void_v<T>
    {
        Resolve(Nothing());
    }
    void Reject(std::exception_ptr error) const { m_state->Settle(std::move(error)); }
    template <class Error>
        requires std::is_base_of_v<std::exception, Error>
    void Reject(Error error) const
    {
        Reject(std::make_exception_ptr(std::move(error)));
    }

    const Promise& Then(Told callback) const
    {
        return WhenSettled([callback](State& state) {
            if (state.error) return;
            if constexpr (std::is_void_v<T>) callback();
            else callback(*state.value);
        });
    }
    const Promise& Catch(Callback<const std::exception&> callback) const
    {
        return WhenSettled([callback](State& state) { state.TellError(callback); });
    }
    const Promise& Finally(Callback<> callback) const
    {
        m_state->WhenSettled(std::move(callback));
        return *this;
    }
    // A promise of what `next` makes of the value; `next` may answer a promise itself. An error of either goes on.
    template <class Next>
    auto Chain(Next next) const;
    // The other promise settles as this one does.
    void PassTo(const Promise& other) const
    {
        other.m_state->FinishAfter({m_state});
        WhenSettled([other](State& state) {
            if (state.error) other.Reject(state.SeenError());
            else other.Resolve(*state.value);
        });
    }

    // For those who make loads: `finish` brings the result before it returns. RunToEnd calls it.
    void FinishBy(Callback<> finish) const { m_state->finish = std::move(finish); }

    struct Awaiter {
        std::shared_ptr<State> state;
        bool await_ready() const { return state->settled; }
        template <class Frame>
        void await_suspend(std::coroutine_handle<Frame> frame) const
        {
            state->Await(frame.promise().Run());
        }
        T await_resume() const
        {
            state->ThrowError();
            if constexpr (std::is_void_v<T>) return;
            else if constexpr (std::is_copy_constructible_v<T>) return *state->value;
            else return std::move(*state->value);
        }
    };
    Awaiter operator co_await() const { return {m_state}; }

protected:
    explicit Promise(std::shared_ptr<State> state) : m_state(std::move(state)) {}

    template <class F>
    const Promise& WhenSettled(F call) const
    {
        // A bare pointer is safe, since the state itself runs the call. A counted one would leak a promise that never settles.
        m_state->WhenSettled([state = m_state.get(), call] { call(*state); });
        return *this;
    }
    std::shared_ptr<State> m_state;

    template <class U>
    friend class Promise;
    template <class U>
    friend auto WhenAll(const List<Promise<U>>& promises);
};

template <class T>
struct PromisedBy {
    using Type = T;
};
template <class T>
struct PromisedBy<Promise<T>> {
    using Type = T;
};

template <class T>
template <class Next>
auto Promise<T>::Chain(Next next) const
{
    auto call = [next](const State& state) {
        if constexpr (std::is_void_v<T>) return next();
        else return next(*state.value);
    };
    using Result = decltype(call(*m_state));
    using U = typename PromisedBy<Result>::Type;
    Promise<U> result;
    result.m_state->FinishAfter({m_state});
    WhenSettled([call, result](State& state) {
        try {
            state.ThrowError();
            if constexpr (!std::is_same_v<Result, U>) call(state).PassTo(result);
            else if constexpr (!std::is_void_v<U>) result.Resolve(call(state));
            else {
                call(state);
                result.Resolve();
            }
        } catch (...) {
            result.Reject(std::current_exception());
        }
    });
    return result;
}

// Resolved when all are, with their values in the same order; rejected with the first error.
template <class T>
auto WhenAll(const List<Promise<T>>& promises)
{
    using Values = std::conditional_t<std::is_void_v<T>, Nothing, List<typename Promise<T>::Value>>;
    struct Rest {
        size_t count;
        Values values;
    };
    Promise<std::conditional_t<std::is_void_v<T>, void, Values>> all;
    auto rest = std::make_shared<Rest>(promises.size());
    if constexpr (!std::is_void_v<T>) rest->values.resize(promises.size());
    if (promises.empty()) all.Resolve(std::move(rest->values));
    List<std::weak_ptr<PromiseState>> sources;
    for (size_t i = 0; i < promises.size(); i++) {
        sources.Add(promises[i].m_state);
        promises[i].WhenSettled([all, rest, i](auto& state) {
            if (state.error) return all.Reject(state.SeenError());
            if constexpr (!std::is_void_v<T>) rest->values[i] = *state.value;
            if (--rest->count == 0) all.Resolve(std::move(rest->values));
        });
    }
    all.m_state->FinishAfter(std::move(sources));
    return all;
}
