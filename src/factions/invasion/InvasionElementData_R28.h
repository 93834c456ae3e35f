#pragma once
#include <string>

// A city on an invasion's map.
class InvasionElementData_R28 {
public:
    static constexpr char kNeutral[] = "Neutral"; // in place of a team

    bool IsNeutralCity() const { return team_id == kNeutral && owner_team_id == kNeutral; }

    std::string team_id, owner_team_id; // whose it was at first, and whose it is
};
