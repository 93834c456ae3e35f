#pragma once
#include "engine/core/Callback.h"
#include "engine/core/Guard.h"
#include "engine/core/List.h"

// Listeners run in the order in which they were added. Adding twice calls twice, removing takes the last equal one.
// What changes during a raise counts from the next raise; a listener that fails does not stop the others.
template <class... A> class Event {
public:
    void operator+=(Callback<A...> listener)
    {
        if (listener) Writable().push_back(std::move(listener));
    }
    void operator-=(const Callback<A...>& listener)
    {
        if (!m_listeners) return;
        for (size_t i = m_listeners->size(); i-- > 0;) {
            if ((*m_listeners)[i] == listener) {
                Writable().RemoveAt(i);
                return;
            }
        }
    }
    void operator()(A... arguments) const
    {
        auto listeners = m_listeners; // a change during the raise makes a new list
        if (!listeners) return;
        for (const Callback<A...>& listener : *listeners)
            if (listener.OwnerAlive()) Guarded("event", [&] { listener(arguments...); });
    }
    bool Contains(const Callback<A...>& listener) const { return m_listeners && m_listeners->Contains(listener); }
    bool HasListeners() const { return m_listeners && !m_listeners->empty(); }
    void Clear() { m_listeners = nullptr; }

private:
    List<Callback<A...>>& Writable()
    {
        if (!m_listeners || m_listeners.use_count() > 1)
            m_listeners = m_listeners ? std::make_shared<List<Callback<A...>>>(*m_listeners) : std::make_shared<List<Callback<A...>>>();
        return *m_listeners;
    }
    std::shared_ptr<List<Callback<A...>>> m_listeners;
};
