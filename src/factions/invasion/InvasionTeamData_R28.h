#pragma once
#include "engine/core/List.h"
#include "engine/core/Map.h"
#include "engine/core/Ptr.h"

#include <string>

class InvasionElementData_R28;
class Value;

// How a team of an invasion stands: as a row of a ranking, or with its cities as a part of the map.
class InvasionTeamData_R28 {
public:
    InvasionTeamData_R28() = default;
    explicit InvasionTeamData_R28(int position); // by the server's count; with cities of which nothing is known yet
    explicit InvasionTeamData_R28(const Value& record);

    void UpdateTeamId(const std::string& teamId); // also for cities that are nobody's

    std::string TeamId, FactionId; // "faction:index"
    std::string factionName;
    int team_position_rotate = 0; // on the map as the player sees it: 1 is his own team, 4 the neutral cities
    int invasionPoint = 0, invasionRank = 0, MultipleValue = 0, controlledCity = 0;
    Map<int, Ptr<InvasionElementData_R28>> ListInvasionElementData_R28; // by rotated index
};

// "faction:index"; -1 without an index.
struct InvasionTeamId {
    explicit InvasionTeamId(const std::string& id);
    std::string faction;
    int index = -1;
};

// Puts the teams of a ranking in order. The player's own gets the first position, the others follow in theirs.
struct InvasionTeamDataManager_R28 {
    using Teams = List<Ptr<InvasionTeamData_R28>>;
    static void SetPositionAndRank(Teams& teams);
    static Teams& SortTeamByPosition(Teams& teams);
    static Teams& SortTeamByRank(Teams& teams);
};
