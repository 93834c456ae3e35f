#pragma once
#include "core/Singleton.h"

// The calendar of login rewards.
class MonthlyCalendarManager : public Singleton<MonthlyCalendarManager> {
    COMPONENT(MonthlyCalendarManager, Singleton<MonthlyCalendarManager>)
public:
    bool HasUnclaimedEntry() const;
};
