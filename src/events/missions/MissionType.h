#pragma once
#include "engine/core/Enum.h"

// What a mission, or a task of a contest, asks the player to do.
ENUM(MissionType, Victory = 0, SS_Levelup, Loot, UseItem, Enhance, Moves, Moves_Levelup, Posters, FactionJoin, FactionBeg, FactionHelp,
    FactionXP, Talent, Rarity, FactionFeudBrawlComplete, CollectLootCrate, CollectStars, ExpendItem, OpenItem, ObtainItem, PlayerXP, GB,
    Invasion, WinBossBattle, BossBattle, ParticipateScoutMission)
