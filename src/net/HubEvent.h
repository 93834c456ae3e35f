#pragma once
#include "engine/core/Event.h"
#include "engine/core/Forward.h"

// What a message handler tells everybody once the game's records are up to date. They stand in one header for each family of
// messages, in the namespace ICMultiplayerEvent:
//
//     ICMultiplayerEvent::onLeagueUp += Bind(this, &LeagueBanner::ShowLevel);
//
// A reload of the game forgets all listeners.
class HubEventReset {
public:
    static void Add(void* event, void (*clear)(void* event));
};

template <class... A>
class HubEvent : public Event<A...> {
public:
    HubEvent()
    {
        HubEventReset::Add(this, [](void* event) { static_cast<HubEvent*>(event)->Clear(); });
    }
};
