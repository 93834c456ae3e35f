#include "app/home/HomeVisit.h"

#include "app/home/BottomMenuController.h"
#include "engine/ui/Image.h"
#include "events/calendar/MonthlyCalendarInfo.h"
#include "events/calendar/MonthlyCalendarManager.h"

#include <string>

static std::string s_told; // a screen, or another name
static int s_arrivals;
static bool s_hasTaught;

static Ptr<MonthlyCalendarInfo> KnownCalendar()
{
    const Ref<MonthlyCalendarManager> calendar = MonthlyCalendarManager::Instance();
    return calendar ? calendar->currentCalendarInfo : nullptr;
}

bool HomeVisit::IsCalendarKnown() { return !MonthlyCalendarManager::HasInstance() || KnownCalendar(); }

static bool IsCalendarToCome()
{
    const Ptr<MonthlyCalendarInfo> calendar = KnownCalendar();
    return calendar && !calendar->claimed && calendar->resetDayTime != MonthlyCalendarManager::Instance()->closedUntil;
}

bool HomeVisit::IsPassingBy()
{
    const Ref<BottomMenuController>& menu = BottomMenuController::Instance();
    return menu && (menu->isOpenFactionAfter || menu->lockButtonBottom->CatchesTouches());
}

bool HomeVisit::MayTell(std::string_view what)
{
    if (IsPassingBy() || !s_told.empty() || !IsCalendarKnown() || IsCalendarToCome()) return false;
    s_told = what;
    return true;
}

void HomeVisit::HasTold(std::string_view what) { s_told = what; }

bool HomeVisit::HasTaught() { return s_hasTaught; }
void HomeVisit::Teach() { s_hasTaught = true; }

void HomeVisit::Begin()
{
    s_told.clear();
    s_hasTaught = false;
    ++s_arrivals;
}

void HomeVisit::Leave(std::string_view screen)
{
    if (screen != s_told) s_told.clear();
}

int HomeVisit::Arrivals() { return s_arrivals; }
