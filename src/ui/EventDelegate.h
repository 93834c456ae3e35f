#pragma once
#include "engine/core/Callback.h"
#include "engine/scene/BoundCall.h"

// A callback in a list that templates and code fill.
//
//     tween->OnFinished.Add(Bind(this, &BagScreen::OnOpened));
class EventDelegate {
    RECORD(EventDelegate)
public:
    using Callback = ::Callback<>;

    EventDelegate() : m_id(++s_lastId) {}
    template <class F>
        requires std::is_convertible_v<F, Callback>
    EventDelegate(F call, bool oneShot = false) : oneShot(oneShot), m_callback(std::move(call)), m_id(++s_lastId)
    {
    }

    bool Execute() const; // false when there was nothing to call
    bool operator==(const EventDelegate& other) const;

    // Runs a list that may change meanwhile; one-shot entries leave it.
    static void Execute(List<EventDelegate>& list);
    // Unless an equal one is there.
    static void Add(List<EventDelegate>& list, EventDelegate entry);
    static void Set(List<EventDelegate>& list, EventDelegate entry);
    static void Remove(List<EventDelegate>& list, const EventDelegate& entry) { list.Remove(entry); }

    // Bound by a template.
    Ref<Object> target;
    std::string operation;
    BoundArgument argument;
    bool oneShot = false;

private:
    Callback m_callback;
    int m_id; // equal entries are told apart while a list runs
    static inline int s_lastId = 0;
};
