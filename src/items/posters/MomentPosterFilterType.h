#pragma once
#include "engine/core/Enum.h"

// The orders of the moment posters. The choice is saved by name, so names stay.
ENUM(MomentPosterFilterType, Rarity = 0, Tier, Level)
