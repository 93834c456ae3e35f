#include "events/hubs/EventsTourSection.h"

#include "app/home/BadgingSystemManager_R48.h"
#include "app/profile/PlayerInfoScript.h"
#include "campaign/ChapterData.h"
#include "campaign/TourSelectController.h"
#include "engine/core/Sort.h"
#include "events/hubs/HubRules.h"
#include "store/vip/PlayerSubscriptions.h"

DESCRIBE(EventsTourSection) { FIELDS(eventsTourItemPrefab) }
DESCRIBE(EventsTourItem) {}

// What began last comes first; a tour without a begin is the oldest.
static DateTime BeginOf(const ChapterData& tour)
{
    return tour.AvailabilityTimes().empty() ? DateTime() : tour.AvailabilityTimes()[0].StartTime;
}

void EventsTourSection::Populate(const List<Ptr<ChapterData>>& tours)
{
    Empty();
    List<Ptr<ChapterData>> shown = tours;
    shown.RemoveIf([](const Ptr<ChapterData>& tour) { return !HubRules::IsAnnounced(tour->GetLeagueUnlockChapter(0)); });
    StableSort(shown, [](const Ptr<ChapterData>& a, const Ptr<ChapterData>& b) { return BeginOf(*b) < BeginOf(*a); });
    for (const Ptr<ChapterData>& tour : shown) {
        HubRules::RememberTour(HomeHubType::Events, tour);
        AddTile<EventsTourItem>(eventsTourItemPrefab)->Populate(tour);
    }
    ShowIfFilled();
}

// Nothing is new that the player may not enter.
bool EventsTourItem::HasBadge()
{
    std::string subscription;
    return PlayerInfoScript::Subscriptions().CanAccessLTTour(subscription, chapterData->BookID()) &&
           BadgingSystemManager_R48::Instance()->GetBadgeStateForBook(chapterData->BookID(), BadgeGroup::Event);
}

void EventsTourItem::OnTap()
{
    if (RefusesTap()) return;
    if (TourSelectController::MayEnter(*chapterData)) TourSelectController::OpenTours(cell, {.hub = HomeHubType::Events});
    else HubRules::MarkTourSeen(HomeHubType::Events, chapterData);
}
