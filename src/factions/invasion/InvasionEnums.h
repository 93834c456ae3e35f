#pragma once
#include "engine/core/Enum.h"

ENUM(InvasionPhase, Preparation = 0, Battling, End, MatchMaking)
ENUM(InvasionRank, First = 0, Second, Third)
ENUM(SeasonRank, Bronze = 0, Silver, Gold, Legendary, None)
ENUM(InvasionMapSlotType, None = 0, Single, TagTeam)
