#pragma once
#include "engine/core/Enum.h"

// Numbers are the server's, and so are the names of those that it sends as texts.
ENUM(InvasionPhase, Preparation = 0, Battling, End, MatchMaking)
ENUM(InvasionState, None = 0, InSeason, OutSeason, Preparation, MatchMaking, Battle, PostInvasion)
ENUM(InvasionRank, First = 0, Second, Third)
ENUM(SeasonRank, Bronze = 0, Silver, Gold, Legendary, None)
ENUM(SeasonState, Running = 0, Over)
ENUM(InvasionRule, Overview = 0, Preparation, Battle, InvasionPoint, Leagues, Count)

// Who has asked: the answer is for him.
ENUM(InvasionUpdateFlag, None = 0, MainMenu, BottomMenu, Matching, Battle, Reward, GetBattleID)
ENUM(ServerStateFlag, None = 0, Core, Arena, QuickAccess)

// ---- The map
ENUM(InvasionMapCityType, None = 0, HQ, City, Neutral)
ENUM(InvasionCylinderMapNodeType, Node = 0, Corner, Building8x8, Building8x4)
ENUM(InvasionMapPathType, None = 0, Main, Sub1)
ENUM(InvasionMapSlotType, None = 0, Single, TagTeam)
ENUM(InvasionSlotStatus, NA = 0, Defeated, Battle)
ENUM(InvasionMapBattleSlotEnum, NA = 0, Win, Defeat, Interrupt)
