#pragma once
#include "engine/core/Callback.h"
#include "engine/core/List.h"

#include <mutex>

// Listeners that one owner calls. Unlike an Event it may be changed from any thread, and an error of a listener reaches
// the caller of FireEvent. The very same callback is kept once; one that is bound anew counts as another.
template <class... A>
class EventDispatcher {
public:
    using Listener = Callback<A...>;

    virtual ~EventDispatcher() = default;
    virtual void AddListener(Listener listener)
    {
        const std::lock_guard lock(m_mutex);
        if (!listener || eventListener.Any([&](const Listener& known) { return known.IsCopyOf(listener); })) return;
        eventListener.Add(std::move(listener));
    }
    virtual void RemoveListener(const Listener& listener) // the last equal one
    {
        const std::lock_guard lock(m_mutex);
        for (size_t i = eventListener.size(); i-- > 0;) {
            if (eventListener[i] == listener) return eventListener.RemoveAt(i);
        }
    }
    virtual void FireEvent(A... message)
    {
        for (const Listener& listener : GetInvocationList()) listener(message...);
    }

    void ClearListeners() { SetListener({}); }
    bool HasListeners() const { return !GetInvocationList().empty(); }
    // Replaces all listeners.
    void SetListener(List<Listener> listeners)
    {
        const std::lock_guard lock(m_mutex);
        eventListener.swap(listeners);
    }
    List<Listener> GetListener() const { return GetInvocationList(); }
    List<Listener> GetInvocationList() const
    {
        const std::lock_guard lock(m_mutex);
        return eventListener;
    }

private:
    mutable std::mutex m_mutex;
    List<Listener> eventListener;
};
