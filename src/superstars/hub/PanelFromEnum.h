#pragma once
#include "engine/core/Enum.h"

// The screen from which a superstar was opened.
ENUM(PanelFromEnum, None = 0, PVE, PVP_OffensiveSS, PVP_DefensiveSS, FightCard, Invasion_OffensiveSS, Invasion_DefensiveSS)
