#pragma once
#include "engine/core/Enum.h"

// The orders in which players can see their roster. The choice is saved by name, so names stay.
ENUM(RosterSortType, Stardom = 0, Class, Era, Talent, Level, Shard, CollectionID, Upgrades, Entourage, Skin, Strap, Name, ClassTier, Count)
