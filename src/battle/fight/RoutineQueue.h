#pragma once
#include "engine/core/Routine.h"
#include "engine/scene/Component.h"

#include <deque>

// Runs routines one after another on a component, in the order in which they came, between StartLoop and StopLoop.
class RoutineQueue : public Shared {
public:
    explicit RoutineQueue(const Ref<Component>& owner) : m_Owner(owner) {}
    ~RoutineQueue() override { StopLoop(); }

    void StartLoop();
    void StopLoop();
    void EnqueueAction(Routine routine) { actions.push_back(std::move(routine)); }
    void EnqueueWait(float seconds) { EnqueueAction(Wait(seconds)); }

private:
    static Routine Wait(float seconds);
    static Routine Process(RoutineQueue* queue, Ref<Component> owner); // ends with the queue: its destructor stops it

    Ref<Component> m_Owner;
    RoutineHandle m_InternalCoroutine;
    std::deque<Routine> actions;
};
