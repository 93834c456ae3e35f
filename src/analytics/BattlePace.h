#pragma once
#include "engine/core/List.h"
#include "engine/core/Value.h"

#include <optional>

// How long a battle has played by itself, and how often that was switched on.
struct AutoPlayDataAnalytic {
    std::string ToText() const;

    bool isDefault = false; // it was on from the start
    float duration = 0;     // s
    int timesUsed = 0;
    bool botPuzzleShowed = false, botPuzzleSolved = false; // the picture quiz before the battle
};

// The same for one speed.
struct SpeedUpDataAnalytic {
    std::string ToText() const;

    float speed = 1, duration = 0;
    int timesUsed = -1; // the first report of a speed does not count as a use
};

// Both, for the event at the end of a battle.
class BattlePace {
public:
    static BattlePace& Current();

    void OnAutoPlay(bool isOn);
    void OnSpeed(float speed);
    Value Close(); // "autoplay" and "speed_up", as far as they were used; the next battle begins with none

    bool botPuzzleShowed = false, botPuzzleSolved = false;

private:
    std::optional<AutoPlayDataAnalytic> m_autoPlay;
    double m_autoPlaySince = -1; // s of real time; below 0 it is off
    List<SpeedUpDataAnalytic> m_speeds;
    int m_speed = -1; // the one that is played with
    double m_speedSince = 0;
};
