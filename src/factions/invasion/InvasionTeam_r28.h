#pragma once
#include "engine/core/List.h"
#include "engine/core/Ptr.h"

#include <string>

class Value;

// Who fights in a team of an invasion.
class InvasionTeamMember_r28 {
public:
    InvasionTeamMember_r28(const Value& record, const std::string& teamId);

    std::string PlayerId, Name, FactionId, FactionName, TeamId;
    int Level = 0, TalentScore = 0, PvpElo = 0;
    bool IsLeader = false, IsYou = false;
    bool OutsideFaction = false; // in none of the player's
};

// A team of an invasion. A faction has up to four, and others may join those that are open.
class InvasionTeam_r28 {
public:
    InvasionTeam_r28() = default; // stands for none
    explicit InvasionTeam_r28(const Value& record);

    // For the record of the player's own team.
    void ParseData(const Value& record);
    void UpdateTeamData(const InvasionTeam_r28& team); // what the list of teams says of it
    void SetMemberCount(int count);

    std::string Id; // "faction:index"
    std::string factionID, FactionName, battleID, invasionID;
    int teamIndex = -1;
    int point = 0, rank = 1;
    int memberCount = 0;      // of the player's own team; others are counted by `Members`
    bool isValidTeam = false; // enough of them to fight
    bool IsOpened = false;    // to players of other factions
    bool UserInTeam = false;
    List<Ptr<InvasionTeamMember_r28>> Members; // the strongest first
};

// How a team of the faction stands.
struct InvasionTeamScoreDetail_R28 {
    explicit InvasionTeamScoreDetail_R28(const Value& record);
    int teamIndex = 0, memberCount = 0, point = 0, rank = 0;
};
