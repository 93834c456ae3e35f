#pragma once
#include "engine/core/Enum.h"

// Reminders to members of the faction; each kind has a pause of its own.
ENUM(NudgeType, nudge_cd, mass_nudge_cd, ft_nudge_cd, rbe_nudge_cd, Total)
