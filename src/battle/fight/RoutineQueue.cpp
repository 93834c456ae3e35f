#include "battle/fight/RoutineQueue.h"

void RoutineQueue::StartLoop()
{
    if (m_Owner) m_InternalCoroutine = m_Owner->StartRoutine(Process(this, m_Owner));
}

void RoutineQueue::StopLoop()
{
    m_InternalCoroutine.Stop();
    m_InternalCoroutine = nullptr;
}

Routine RoutineQueue::Wait(float seconds) { co_await Seconds(seconds); }

Routine RoutineQueue::Process(RoutineQueue* queue, Ref<Component> owner)
{
    for (;;) {
        if (queue->actions.empty()) {
            co_await NextFrame();
            continue;
        }
        Routine next = std::move(queue->actions.front());
        queue->actions.pop_front();
        co_await owner->StartRoutine(std::move(next));
    }
}
