#pragma once

// All rates of a match that no table holds.
namespace BattleServer::Rules {

// ---- Gems
inline constexpr double kMorePerRound = 0.1; // each round of a cascade hits harder by this share of the first
inline constexpr int kDoubledPercent = 2;    // of the falling gems
inline constexpr int kReachOfSnow = 3;       // gems below, of smoke above
inline constexpr int kStrengthOfSnow = 2;    // of the modifiers that they bring
inline constexpr int kGemsPerCountdown = 6;  // that one hits for when its time is over
inline constexpr int kStrengthOfRunes = 2;   // of the modifiers that they bring
inline constexpr double kRegained = 0.05;    // of all health, by luck
inline constexpr double kWeapon = 1.5;       // of its colour in hardcore matches

// ---- The pin
inline constexpr int kNotches = 22, kMiddle = 11; // at 0 the user is pinned, at 22 the opponent
inline constexpr double kNotchesPerHealth = 30;   // for a blow that would take all of it
inline constexpr double kTired = 0.25;            // the share of health below which the marker runs
inline constexpr int kTiredFactor = 2;            //   so many times as fast
inline constexpr int kPinTurns = 3;
inline constexpr int kGaugeGems = 9, kMoreGems = 3; // to break out; more after each kick-out

// ---- Bosses
inline constexpr int kGatheringSeconds = 30;     // until the battle begins, whoever is there
inline constexpr int kBossBattleSeconds = 600;   // until the boss is tired of it
inline constexpr int kBossSeconds = 30;          // for which the boss's turn is shown at most
inline constexpr int kTeammateSeconds = 6;       // between two blows of a teammate
inline constexpr double kGemsOfTeammate = 3;     //   which hit like so many gems
inline constexpr int kGemsBrokenByTeammate = 3;  //   and break so many of a colour
inline constexpr int kPatienceOfTeammate = 12;   // s: for which a full breaker waits until somebody asks for it
inline constexpr int kPercentToFall = 3;         // at once, by a blow of the boss
inline constexpr int kPercentToRise = 40;        // of the beaten, in each round
inline constexpr int kPercentToLeave = 5;        // of the others
inline constexpr int kSecondsAway = 15;          //   who then come back
inline constexpr double kShareOfBreaker = 0.025; // of the boss's health, which a breaker takes

// ---- The end
inline constexpr int kIdleSeconds = 600;
inline constexpr int kTimedSeconds = 300; // of a timed match
inline constexpr double kHealthOfRisen = 0.5;

} // namespace BattleServer::Rules
