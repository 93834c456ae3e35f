#pragma once
#include "engine/core/Enum.h"
#include <array>

// The enumerations that battles share with superstars, tables and screens. Tables and messages name the members by text.

// The two sides of a battle.
ENUM(PlayerType, User = 0, Opponent = 1)
constexpr PlayerType ToPlayerType(int side) { return side == 0 ? PlayerType::User : PlayerType::Opponent; }
constexpr PlayerType operator-(PlayerType side) { return side == PlayerType::User ? PlayerType::Opponent : PlayerType::User; }

// Bits: effects may name several colours.
ENUM(GemType, None = 0, Black = 1, Red = 2, Blue = 4, Green = 8, Yellow = 16, Purple = 32, Loot = 64, Rainbow = 127)
constexpr bool Overlap(GemType a, GemType b) { return (int(a) & int(b)) != 0; }

// The six colours that superstars, stats and moves have.
inline constexpr GemType kColors[] = {GemType::Black, GemType::Red, GemType::Blue, GemType::Green, GemType::Yellow, GemType::Purple};

// One value for each gem type. What is no single type counts as none.
template <class T>
class PerGem {
public:
    static constexpr size_t PlaceOf(GemType type)
    {
        size_t place = 1;
        for (int bit = 1; bit <= int(GemType::Loot); bit *= 2, ++place)
            if (int(type) == bit) return place;
        return type == GemType::Rainbow ? place : 0;
    }
    T& operator[](GemType type) { return m_values[PlaceOf(type)]; }
    const T& operator[](GemType type) const { return m_values[PlaceOf(type)]; }

private:
    std::array<T, 9> m_values{};
};

// What a gem does beside its colour. Snowfall and smoke gems turn into what the rest of their name says.
ENUM(GemModifier, None = 0, Multiplier, Immobile, Reinforced, RandomColor, Directional_Horizontal, Directional_Vertical, Directional_Cross,
    Directional_X, Silenced, Injured, Blast, Charge, Strike, Block, Countdown, Trap, HealthSteal, Heal, Submission, RandomMod, Freeze, Null,
    SnowfallAll = 23, SnowfallNull, SnowfallMultiplier, SnowfallImmobile, SnowfallReinforced, SnowfallRandomColor,
    SnowfallDirectional_Horizontal, SnowfallDirectional_Vertical, SnowfallDirectional_Cross, SnowfallDirectional_X, SnowfallSilenced,
    SnowfallInjured, SnowfallBlast, SnowfallCharge, SnowfallStrike, SnowfallBlock, SnowfallCountdown, SnowfallTrap, SnowfallHealthSteal,
    SnowfallHeal, SnowfallRed, SnowfallBlue, SnowfallGreen, SnowfallBlack, SnowfallYellow, SnowfallPurple, SnowfallLoot, SnowfallRainbow,
    SmokeAll = 51, SmokeNull, SmokeMultiplier, SmokeImmobile, SmokeReinforced, SmokeRandomColor, SmokeDirectional_Horizontal,
    SmokeDirectional_Vertical, SmokeDirectional_Cross, SmokeDirectional_X, SmokeSilenced, SmokeInjured, SmokeBlast, SmokeCharge,
    SmokeStrike, SmokeBlock, SmokeCountdown, SmokeTrap, SmokeHealthSteal, SmokeHeal, SmokeRed, SmokeBlue, SmokeGreen, SmokeBlack,
    SmokeYellow, SmokePurple, SmokeLoot, SmokeRainbow, SuperCountdown = 79)
static_assert(int(GemModifier::SnowfallRainbow) == 50 && int(GemModifier::SmokeRed) == 71 && int(GemModifier::SmokeRainbow) == 78);

// Whom a gem's modifier affects, seen from the gem's owner.
ENUM(AffectedPlayer, Both = 0, Owner, Opponent, Custom)
// Who picks the gems of a move.
ENUM(GemSelectionType, Manual = 0, Random)

ENUM(SpecialMatchType, None = 0, Single, TagTeam, TripleThreat, FatalFourWay, SixMenTagMatch, Ladder, IronMan, Gauntlet, IQuit, CageMatch,
    Hardcore, CPUAbilitiesOnly)
ENUM(SpecialSubMatchType, None = 0, Survival, AlternateGemRate, GemModSpawn)

// What a move is beside its effect; bits.
ENUM(AbilityType, None = 0, Finisher = 1, Submission = 2, Defensive = 4)
constexpr AbilityType operator|(AbilityType a, AbilityType b) { return AbilityType(int(a) | int(b)); }
constexpr bool Overlap(AbilityType a, AbilityType b) { return (int(a) & int(b)) != 0; }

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
