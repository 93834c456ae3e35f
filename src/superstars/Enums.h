#pragma once
#include "engine/core/Enum.h"

enum class GemType : int;

// The enumerations of superstars and of what players own.

// Within one star count, bronze ranks lowest.
ENUM(WrestlerTier, Bronze = 0, Silver, Gold)

ENUM(WrestlerStat, HP = 0, ATK, RCV, LCK, PWR, AGI, TEC, RES, CHT, CritGemChance, CritMoveChance, CritGemDmg, CritMoveDmg, DodgeGemChance,
    DodgeMoveChance, Count, None = -1)
// The stat that deals a colour's damage; None for what is none of the six colours.
WrestlerStat StatOfColor(GemType color);

ENUM(GenderType, Male = 0, Female, Universal)

// The fighting style of a superstar's group: its subclass. Known as Style in WrestlerItem and SSGroupData.
ENUM(SuperstarStyleType, Focused = 0, Chaotic, Aggressive, Defensive, None)

// What a superstar is to another in whose entourage it stands. Known as EntourageType in TrainerData.
ENUM(EntourageKind, Trainer = 0, Coach, Mentor)

ENUM(InventoryItemType, Empty = 0, Poster, Badge, Token, Currency, XP, LootGem, Skin, Shard, BeltGen, BuffRuneGen, SkillRuneGen, BeltItem,
    RuneItem, None)
// What a won poster does for the player.
ENUM(PosterUsageType, New = 0, Fuse, TP, None)

ENUM(MomentPosterGameMode, GLOBAL = 0, PVE, VERSUS, FACTION_FEUD, GAUNTLET_BLITZ, FACTION_BOSS, COUNT)

ENUM(R48BeltState, BeltEquipped = 0, NoBeltEquipped, FeatureGateLimited)
