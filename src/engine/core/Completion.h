#pragma once
#include "engine/core/Post.h"
#include <tuple>

// A callback that runs exactly once: when it is called, or in the next frame when its last copy was dropped uncalled.
// Nobody who waits for it waits for ever. A dropped one runs `ifDropped`, or else `done` with empty arguments.
template <class... A>
class Completion {
public:
    Completion(std::nullptr_t = nullptr) {}
    template <class F>
        requires(!std::is_same_v<F, Completion> && std::is_convertible_v<F, Callback<A...>>)
    Completion(F done, Callback<> ifDropped = nullptr) : m_state(std::make_shared<State>())
    {
        m_state->done = std::move(done);
        m_state->dropped = std::move(ifDropped);
    }

    explicit operator bool() const { return m_state && m_state->done; }
    void operator()(A... arguments) const
    {
        if (!m_state) return;
        auto done = std::exchange(m_state->done, nullptr);
        m_state->dropped = nullptr;
        done(std::forward<A>(arguments)...);
    }

private:
    struct State {
        Callback<A...> done;
        Callback<> dropped;
        ~State()
        {
            if (dropped) Post(std::move(dropped));
            else if (done) Post([done = std::move(done)] { done(std::remove_cvref_t<A>()...); });
        }
    };
    std::shared_ptr<State> m_state;
};
