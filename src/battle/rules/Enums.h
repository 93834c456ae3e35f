/*
 * Gives battles, tables and screens common codes for sides, match kinds, buffs, boosts, scoring
 * rules and boss attributes. Most of it is plain lists, so the care lies in their order: members
 * without a number of their own count on from the one before, and one put into the middle shifts
 * all that follow. A static_assert pins two members of BuffEffectType, 36 and 64, so a build fails
 * when something is added or taken out before them. Sides also come as plain ints, as in a gem's
 * owner; ToPlayerType turns 0 into User and every other number, even -1, into Opponent, so callers
 * must rule out ownerless things first.
 */
#pragma once
#include "battle/rules/GemTypes.h"
#include "engine/core/Enum.h"

// The enumerations that battles share with superstars, tables and screens. Tables and messages name the members by text.

// The two sides of a battle.
ENUM(PlayerType, User = 0, Opponent = 1)
constexpr PlayerType ToPlayerType(int side) { return side == 0 ? PlayerType::User : PlayerType::Opponent; }
// A minus before a side gives the other one: -User is Opponent, -Opponent is User, and doing it
// twice leads back to the start.
constexpr PlayerType operator-(PlayerType side) { return side == PlayerType::User ? PlayerType::Opponent : PlayerType::User; }

// Counted on from None, Single is 1, Hardcore 11 and CPUAbilitiesOnly 12. A new kind at the end
// leaves these numbers alone. GemData compares with Hardcore to decide whether a gem shows its
// weapon picture.
ENUM(SpecialMatchType, None = 0, Single, TagTeam, TripleThreat, FatalFourWay, SixMenTagMatch, Ladder, IronMan, Gauntlet, IQuit, CageMatch,
    Hardcore, CPUAbilitiesOnly)
ENUM(SpecialSubMatchType, None = 0, Survival, AlternateGemRate, GemModSpawn)

// Buffs. BuffData knows these by their short names, such as BuffData::DurationType.
ENUM(BuffType, Buff = 0, Debuff)
ENUM(BuffSource, None = 0, Boost, Link, RPS, Trainer, BuffRune, NonBuffRune, BossStrengthAndWeakness, BossBreaker, BossScoutBoost,
    MomentPoster)
ENUM(BuffParamType, Percent = 1, Absolute = 2) // 0 until set; bits
ENUM(BuffTargetType, Gem = 0, Move, Both)
ENUM(BuffDurationType, Hit = 0, Turn, Damage)
ENUM(BuffEffectType, None = 0, GemDamage, Generate, GemColorChange_Random, GemDestroy, Health, Charge, StartCharge, Droprate, StartDroprate,
    MoveEffectImprove, GemEffectImprove, MoveHealImprove, MoveStealImprove, MoveBleedImprove, MoveStealGemImprove, MoveSubmissionDamage,
    MoveSubmissionTurn, PinBarModifier, MoveCostReduce, TagCounterReduce, ChanceToRegainHealth, DangerPinBarModifier, SkipTurn, StopPinBar,
    GenerateArea, GenerateLine, GemDestroyArea, GemDestroyLine, KickoutDmgIncSelf, KickoutDmgDecOpponent, MoveModGemEffectImprove,
    DamageCaping, Thorns, Suppression, Berserker, MPReduct, TrainerMoveGenerateSelf, TrainerMoveGenerateOpp, MoveGenerateBuffSelf,
    MoveGenerateBuffOpp, CritChance, CritDamage, DodgeChance, ReduceModifiedGemStrength, ReduceSubmissionDuration, ExtraTurn, StunImmunity,
    BleedImmunity, MaxHPToShield, EndOppTurn, ChanceCreateGemMods, ChanceBreakGemMods, ModifyMP, ChanceCreateGemColor, MultiEntourageEquip,
    ModifyRestrictedRandom, ReduceMoveSCGTurn_Opp, IncMoveSCGTurn_Self, ReduceMoveSCGTurn_Self, IncMoveSCGTurn_Opp, MentorIncreaseScore,
    MentorIncreaseCurrency, DamageImprove, BattleSpeedUp)
static_assert(int(BuffEffectType::MPReduct) == 36 && int(BuffEffectType::BattleSpeedUp) == 64);
// When a rune's effect triggers.
ENUM(EffectConditionType, None = 0, OnCritical, OnDodge, OnCritOrDodge, OnUseColorAbility, OnHealthPct, OnBreakColorGem, OnBreakGemMod,
    OnCreateGemMod)

// Boosts that events and shops give out.
ENUM(Boost_Duration_Type, OneTime = 0, Persistent, TimeLimited, FightCard, Trophy)
ENUM(Boost_Event_Type, Both = 0, PVE, PVP)
ENUM(Boost_Bonus_Types, Damage = 0, Health, ColorDamage, ChanceToRegainHealth, ExtraMP, AbilityCostReduce, TagCounterReduce,
    PinBarMovementModifier, HPRegen, DangerPinBarMovementModifier, KickOutDamage, ExtraMPMatched, DamageCaping, Thorns, Suppression,
    FFWarscoreIncreasePerc, ShowdownScore, StipulationScore, SoftCurrency, BattleSpeedUp)

// Battles that are won by points.
ENUM(BattleScoreGroup, Domination = 0, Creator, Destroyer)
ENUM(BattleScoreRule, None = 0, MatchWon, UseSignatureMove, DamageDone, GemDestroyed, GemModDestroyed, GemModCreated, ColorGemCreated,
    BleedTurn, SubmissionTurn, StunTurn, Pin, DamageThreshold)

ENUM(BossAttributeEnum, HP = 0, GemDmg, MoveDmg, SubmissionDmg, FinishingDmg, BleedDmg, GemDef, MoveDef, GemDodge, MoveDodge, GemCritHit,
    MoveCritHit, GemCritRate, MoveCritRate, Perk)
