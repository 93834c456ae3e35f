#pragma once
#include "engine/core/Enum.h"

// The orders of the flags. The choice is saved by name, so names stay.
ENUM(FlagSortType, Rank = 0, Upgrade, Count)
