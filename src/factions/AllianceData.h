#pragma once
#include <string>

// A faction as its members see it.
class AllianceData {
public:
    bool hasRealAllianceName() const;
    float GetExpPercent() const; // of the way to the next level

    std::string ID;
    std::string Name;
    int Level = 0;
    int64_t XP = 0;
    std::string FactionFeudTrophy; // id; empty without one
};
