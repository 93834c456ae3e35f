// SidebarLinkData::Schedule: reading a stretch of time, and moving a weekly one along.
#include "store/offers/SidebarLinkData.h"

#include "core/TFUtils.h"
#include "data/Cells.h"

using Schedule = SidebarLinkData::Schedule;

List<Schedule> Schedule::ReadValid(const Value& schedules)
{
    List<Schedule> valid;
    if (!schedules.IsList()) return valid;
    for (const Value& elements : schedules.List()) {
        Schedule schedule;
        schedule.Populate(elements);
        if (schedule.isValid()) valid.Add(schedule);
    }
    return valid;
}

const Schedule* Schedule::FindRunning(List<Schedule>& schedules)
{
    const DateTime now = TFUtils::ServerTimeUtc();
    for (Schedule& schedule : schedules)
        if (schedule.isActive(now)) return &schedule;
    return nullptr;
}

// An empty text leaves the date unset. False for what is no date.
static bool ReadDate(const Value& element, DateTime& date)
{
    if (!element.IsText()) return false;
    const std::optional<DateTime> read = ReadUtcDate(element.Text());
    date = read.value_or(date);
    return read || element.Text().empty();
}

void Schedule::Populate(const Value& elements)
{
    *this = {};
    if (!elements.IsList()) return;
    const ValueList& list = elements.List();
    if (list.empty() || !ReadDate(list[0], start)) return;
    if (list.size() < 2 || !ReadDate(list[1], end)) return;
    repeat = list.size() > 2 && list[2].GetKind() == Value::Kind::Bool && list[2].Bool();
}

bool Schedule::isActive(const DateTime& time)
{
    if (repeat) adjustRecurringDates(time);
    return start <= time && time < end;
}

void Schedule::adjustRecurringDates(const DateTime& time)
{
    // First into the week of the time, which begins on Sunday.
    int days = int(start.DayOfWeek()) - int(time.DayOfWeek()) - (start.Date() - time.Date()).Days();
    if (start.AddDays(days) > time) days -= 7;
    start = start.AddDays(days);
    end = end.AddDays(days);
}
