#pragma once
#include "engine/core/Enum.h"

// Bits, so that a gem can count as several colours.
ENUM(GemType, None = 0, Black = 1, Red = 2, Blue = 4, Green = 8, Yellow = 16, Purple = 32, Loot = 64, Rainbow = 127)
