#pragma once
#include "engine/core/Enum.h"

#include <string>

// The inventory lists the first five; the others are kinds of rewards.
ENUM(InventoryType, Loot = 0, Posters, Consumables, StarFill, Tokens, Shard, BeltGenerator, BuffRuneGenerator, BeltData, RuneData)

std::string GetInventoryTypeText(InventoryType type); // localised; empty for the others
