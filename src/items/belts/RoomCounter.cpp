#include "items/belts/RoomCounter.h"

#include "core/OptionalFields.h"
#include "core/ZQXLocalization.h"
#include "engine/ui/Text.h"
#include "items/belts/BeltScreens.h"
#include "ui/PlaySound.h"
#include "ui/TemplateParts.h"
#include "ui/tweens/UITweenController.h"

DESCRIBE(RoomCounter)
{
    FIELDS(label)
    OPTIONAL_FIELDS(flash)
}

static std::string Describe(int count, int places) { return ZQXLocalization::Fill("!!R39_BELT_INVENTORY_SLOT", count, places); }

void RoomCounter::Show(int count, int places)
{
    const int added = m_places > 0 ? places - m_places : 0;
    m_places = places;
    if (added > 0) m_run = StartRoutine(CountUp(count, places, added));
    if (!m_run) Write(label, Describe(count, places));
}

Routine RoomCounter::CountUp(int count, int places, int added)
{
    constexpr int kMostSteps = 4;
    Write(label, Describe(count, places - added));
    co_await Seconds(0.4f);
    PlaySound("Sounds/Count");
    PlayTween(flash);
    co_await Seconds(0.4f);
    for (int steps = std::min(added, kMostSteps); --steps >= 0;) {
        Write(label, Describe(count, places - steps));
        if (steps > 0) co_await Seconds(0.3f);
    }
    m_run = {};
}
