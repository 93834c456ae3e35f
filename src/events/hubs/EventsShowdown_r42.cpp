#include "events/hubs/EventsShowdown_r42.h"

#include "events/hubs/EventsShowdownTourScript_r42.h"
#include "events/hubs/HubRules.h"

DESCRIBE(EventsShowdown_r42) { FIELDS(showdownTourPrefab1x1) }

void EventsShowdown_r42::Populate(const List<Ptr<VersusTourneyItemData>>& tournaments, HomeHubType hub)
{
    Empty();
    if (HubRules::IsAnnounced(HubRules::ShowdownOf(hub)))
        for (const Ptr<VersusTourneyItemData>& tournament : tournaments)
            AddTile<EventsShowdownTourScript_r42>(showdownTourPrefab1x1)->Populate(tournament, hub);
    ShowIfFilled();
}
