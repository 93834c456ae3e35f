#pragma once
#include "engine/core/Callback.h"
#include "engine/core/Guard.h"
#include "engine/core/List.h"

// The part of Event that does not depend on the arguments, so that it is compiled once.
class UntypedEvent {
public:
    bool HasListeners() const;
    void Clear();

protected:
    void Add(UntypedFunction listener);
    void Remove(const UntypedFunction& listener);
    bool Has(const UntypedFunction& listener) const;
    // Hands each listener whose owner is alive to `call`, together with `context`.
    void Raise(void (*call)(const UntypedFunction& listener, const void* context), const void* context) const;

private:
    using Listeners = std::vector<UntypedFunction>;
    Listeners& Writable();
    std::shared_ptr<Listeners> m_listeners; // shared with the raises under way: a change meanwhile makes a new list
};

// Listeners run in the order in which they were added. Adding twice calls twice, removing takes the last equal one.
// What changes during a raise counts from the next raise; a listener that fails does not stop the others.
template <class... A>
class Event : public UntypedEvent {
public:
    void operator+=(Callback<A...> listener) { Add(std::move(listener)); }
    void operator-=(const Callback<A...>& listener) { Remove(listener); }
    bool Contains(const Callback<A...>& listener) const { return Has(listener); }

    void operator()(A... arguments) const
    {
        // Each listener gets copies of its own of the arguments that are values.
        const auto tell = [&](const UntypedFunction& listener) { listener.CallAs<void, A...>(static_cast<A>(arguments)...); };
        using Tell = decltype(tell);
        Raise([](const UntypedFunction& listener, const void* context) { (*static_cast<Tell*>(context))(listener); }, &tell);
    }
};
