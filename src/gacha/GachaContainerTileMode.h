#pragma once
#include "engine/core/Enum.h"

// Where the container of a reward stands; it decides how the reveal sounds.
ENUM(GachaContainerTileMode, Gacha = 0, PostMatch, NewGachaTray)
