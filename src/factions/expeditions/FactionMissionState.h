#pragma once
#include "engine/core/Enum.h"

ENUM(FactionMissionState, Locked = 0, Idle, Preparation, Interrupted, Journey, Returned)

// The refusals that the screens of faction missions have words for.
inline constexpr int rushMissionError[] = {-7022, -7025, -7026};
inline constexpr int joinMissionError[] = {-7019, -7020, -7021, -7024, -7030};
