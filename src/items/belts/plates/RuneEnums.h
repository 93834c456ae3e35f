#pragma once
#include "engine/core/Enum.h"

ENUM(RuneType, Buff = 2, Skill)
ENUM(RuneStatus, Inventory = 1, Mail) // of belts, too: in the mail when there was no room
ENUM(RuneRarity, Common = 0, Uncommon, Rare, Epic, Legendary, Count)

// What players are told about belts and runes, each once.
ENUM(BeltTutorial, Intro_Light = 0, Intro, IntroInNewBeltRuneTab, Belt, Buff_Rune, Overview, Skill_Rune)
