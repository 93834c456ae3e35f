#pragma once
#include "engine/core/Value.h"

// One side of a battle that was fought for a place.
class InvasionBattleLogElement_R28 {
public:
    InvasionBattleLogElement_R28() = default;
    explicit InvasionBattleLogElement_R28(const Value& record);
    bool IsYou() const;
    bool IsYourTeam() const;
    bool IsYourFaction() const;

    std::string teamId, factionId; // "faction:index", and the faction alone
    int teamIndex = -1;
    std::string userId, userName;
    Value wrestlers; // list of superstars, with "ss_id" and "talent" at least
};

// A battle in the log of an invasion.
class InvasionBattleLog_R28 {
public:
    explicit InvasionBattleLog_R28(const Value& record); // throws FormatError without a city
    std::string OriginElementID() const;                 // of the city's row in the layout
    // Whether the player's side has attacked. `tab`: the team whose log he looks at, 4 for one of another faction.
    static bool CheckAllianceTeamIsAttacker(const InvasionBattleLog_R28& log, int tab);

    std::string elementId, nodeId, slotId;
    int teamPosition = 0, elementIndex = 0; // of the city, as the server counts
    uint32_t timeStamp = 0;                 // Unix seconds
    bool isWonByAttacker = true;
    InvasionBattleLogElement_R28 attacker, defender;
};
