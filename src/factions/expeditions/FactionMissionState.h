#pragma once
#include "engine/core/Enum.h"

ENUM(FactionMissionState, Locked = 0, Idle, Preparation, Interrupted, Journey, Returned)
