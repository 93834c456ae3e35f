#pragma once
#include "engine/core/Enum.h"
#include <array>

// What gems and moves are, which superstars and the parameters of tables name. Half of the game reads this header, so whatever
// else battles enumerate stands in Enums.h.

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

// What a move is beside its effect; bits.
ENUM(AbilityType, None = 0, Finisher = 1, Submission = 2, Defensive = 4)
constexpr AbilityType operator|(AbilityType a, AbilityType b) { return AbilityType(int(a) | int(b)); }
constexpr bool Overlap(AbilityType a, AbilityType b) { return (int(a) & int(b)) != 0; }
