#include "ui/EventDelegate.h"

#include "engine/core/Guard.h"

DESCRIBE(EventDelegate) { FIELDS(target, operation, argument, oneShot) }

bool EventDelegate::Execute() const
{
    if (m_callback) {
        if (m_callback.OwnerAlive()) Guarded("callback of a tween", [&] { m_callback(); });
        return true;
    }
    if (!target || !target->GetClass().FindOperation(operation)) return false;
    BoundCall{target, operation, argument}.Run();
    return true;
}

bool EventDelegate::operator==(const EventDelegate& other) const
{
    return m_callback == other.m_callback && target == other.target && operation == other.operation;
}

void EventDelegate::Execute(List<EventDelegate>& list)
{
    for (size_t i = 0; i < list.size();) {
        const EventDelegate entry = list[i]; // the call may change the list
        entry.Execute();
        if (i >= list.size()) return;
        if (list[i].m_id != entry.m_id) continue; // it has removed itself
        if (entry.oneShot) list.RemoveAt(i);
        else ++i;
    }
}

void EventDelegate::Add(List<EventDelegate>& list, EventDelegate entry)
{
    if (!list.Contains(entry)) list.Add(std::move(entry));
}

void EventDelegate::Set(List<EventDelegate>& list, EventDelegate entry)
{
    list.clear();
    list.Add(std::move(entry));
}
