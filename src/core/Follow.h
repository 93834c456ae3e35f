#pragma once
#include "engine/core/Event.h"
#include "engine/core/Routine.h"
#include "engine/scene/Component.h"

// What a component does only while its object is switched on. Both belong into OnEnabled, and need nothing in OnDisabled:
//
//     void LeagueBanner::OnEnabled()
//     {
//         Follow(this, ICMultiplayerEvent::onLeagueUp, &LeagueBanner::ShowLevel);
//         EverySecond(this, &LeagueBanner::ShowTimeLeft); // the first time at once
//     }

// Ends what was begun when the object is switched off.
class WhileOn : public Component {
    COMPONENT(WhileOn, Component)
public:
    static void Add(const Component& component, Callback<> end);

    void OnDisabled() override;

private:
    List<Callback<>> m_ends;
};

// The event has to live longer than the component: one of the hub's, of a manager, or a class-wide one.
template <class C, class... A, class Operation>
void Follow(C* self, Event<A...>& event, Operation operation)
{
    const Callback<A...> listener = Bind(self, operation);
    event += listener;
    WhileOn::Add(*self, [&event, listener] { event -= listener; });
}

Routine CallEverySecond(Callback<> call); // of real time
template <class C, class Operation>
void EverySecond(C* self, Operation operation)
{
    self->StartRoutine(CallEverySecond(Bind(self, operation)));
}
