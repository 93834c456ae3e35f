#pragma once
#include "engine/core/Enum.h"

// The orders in which players can see their lists. The choice is saved by name, so names stay.

ENUM(RosterSortType, Stardom = 0, Class, Era, Talent, Level, Shard, CollectionID, Upgrades, Entourage, Skin, Strap, Name, ClassTier, Count)
ENUM(MomentPosterFilterType, Rarity = 0, Tier, Level)
ENUM(FlagSortType, Rank = 0, Upgrade, Count)
