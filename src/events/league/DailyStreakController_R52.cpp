#include "events/league/DailyStreakController_R52.h"

#include "core/OptionalFields.h"
#include "ui/TemplateParts.h"
#include "ui/text/Grouped.h"
#include "ui/text/ZQXText.h"
#include "ui/tweens/UITweenController.h"

DESCRIBE(DailyStreakController_R52)
{
    FIELDS(number, foreground, frame)
    OPTIONAL_FIELDS(pipIn, increaseEffect)
}

void DailyStreakController_R52::Populate(int day, bool filled, bool current)
{
    Write(number, Grouped(day));
    Switch(foreground, filled);
    Switch(frame, current);
    if (current) StartRoutine(FadeOn());
}

Routine DailyStreakController_R52::FadeOn()
{
    co_await Seconds(0.5);
    Switch(foreground, true);
    PlayTween(pipIn);
    co_await Seconds(0.3f);
    Switch(increaseEffect, true);
}
