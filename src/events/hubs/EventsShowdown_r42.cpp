#include "events/hubs/EventsShowdown_r42.h"

#include "campaign/ChapterData.h"
#include "events/hubs/EventsShowdownTourScript_r42.h"
#include "events/hubs/HubRules.h"

DESCRIBE(EventsShowdown_r42) { FIELDS(showdownTourPrefab1x1) }
DESCRIBE(CareerPvpController) {}

HomeHubType EventsShowdown_r42::Hub() const { return HomeHubType::Events; }
HomeHubType CareerPvpController::Hub() const { return HomeHubType::Career; }

void EventsShowdown_r42::Populate(const List<Ptr<VersusTourneyItemData>>& tournaments)
{
    Empty();
    if (HubRules::IsAnnounced(HubRules::ShowdownOf(Hub())))
        for (const Ptr<VersusTourneyItemData>& tournament : tournaments)
            AddTile<EventsShowdownTourScript_r42>(showdownTourPrefab1x1)->Populate(tournament, Hub());
    ShowIfFilled();
}
