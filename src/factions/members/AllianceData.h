#pragma once
#include "engine/core/List.h"

#include <string>

// A faction as its members see it.
class AllianceData {
public:
    bool hasRealAllianceName() const;
    float GetExpPercent() const; // of the way to the next level
    int64_t XPtoNext() const;    // 0 at the highest level

    std::string ID;
    std::string Name;
    List<std::string> MemberIds;
    int Level = 0;
    int64_t XP = 0;
    std::string FactionFeudTrophy; // id; empty without one
};
