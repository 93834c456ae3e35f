#pragma once
#include "engine/core/Enum.h"

// The days as tables name them, in the order of WeekDay.
ENUM(WeekDayName, Sunday = 0, Monday, Tuesday, Wednesday, Thursday, Friday, Saturday)
