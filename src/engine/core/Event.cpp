/*
 * Keeps the listeners in a shared list that is copied only when a change meets another holder of
 * it. Raise holds the list it started with, so Writable then finds a use count above 1 and hands
 * out a fresh copy to change, while the raise walks on over the old one.
 */
#include "engine/core/Event.h"

bool UntypedEvent::HasListeners() const { return m_listeners && std::ranges::any_of(*m_listeners, &UntypedFunction::OwnerAlive); }
void UntypedEvent::Clear() { m_listeners = nullptr; }

UntypedEvent::Listeners& UntypedEvent::Writable()
{
    if (!m_listeners) m_listeners = std::make_shared<Listeners>();
    else if (m_listeners.use_count() > 1) m_listeners = std::make_shared<Listeners>(*m_listeners);
    return *m_listeners;
}

void UntypedEvent::Add(UntypedFunction listener)
{
    if (listener) Writable().push_back(std::move(listener));
}

void UntypedEvent::Remove(const UntypedFunction& listener)
{
    if (!m_listeners) return;
    for (size_t i = m_listeners->size(); i-- > 0;) {
        if (!(*m_listeners)[i].Equals(listener)) continue;
        // Writable may swap in a copy, so the place i is carried over and not an iterator.
        Listeners& listeners = Writable();
        listeners.erase(listeners.begin() + long(i));
        return;
    }
}

bool UntypedEvent::Has(const UntypedFunction& listener) const
{
    const auto isEqual = [&](const UntypedFunction& known) { return known.Equals(listener); };
    return m_listeners && std::any_of(m_listeners->begin(), m_listeners->end(), isEqual);
}

void UntypedEvent::Raise(void (*call)(const UntypedFunction& listener, const void* context), const void* context) const
{
    const std::shared_ptr<Listeners> listeners = m_listeners;
    if (!listeners) return;
    // Asked right before each call, since an earlier listener may have ended the owner of this
    // one.
    for (const UntypedFunction& listener : *listeners)
        if (listener.OwnerAlive()) Guarded("event", [&] { call(listener, context); });
}
