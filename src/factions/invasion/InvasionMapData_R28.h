#pragma once
#include "engine/core/List.h"
#include "engine/core/NotBuilt.h"

#include <string>

// A place on an invasion's map.
class InvasionSlotCoordinates {
public:
    int TeamPosition = 0, ElementIndex = 0, NodeIndex = 0, SlotIndex = 0;
};

// A team of an invasion, as its map knows it.
struct InvasionTeamData_R28 {
    std::string team_id;
    int64_t invasionPoint = 0;
};

// The map of an invasion: who fights there, and who defends which place.
class InvasionMapData_R28 {
public:
    const InvasionTeamData_R28* GetTeamByTeamId(std::string_view id) const // none when it is not on the map
    {
        const int index = teams.FindIndex([id](const InvasionTeamData_R28& team) { return team.team_id == id; });
        return index < 0 ? nullptr : &teams[size_t(index)];
    }

    List<InvasionTeamData_R28> teams;

    // Row ids of those whom the player has put there.
    List<std::string> GetDefenders(const InvasionSlotCoordinates& slot) const
    {
        NOT_BUILT();
        return {};
    }
};
