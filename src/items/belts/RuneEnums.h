#pragma once
#include "engine/core/Enum.h"

ENUM(RuneType, Buff = 2, Skill)
ENUM(RuneRarity, Common = 0, Uncommon, Rare, Epic, Legendary, Count)
