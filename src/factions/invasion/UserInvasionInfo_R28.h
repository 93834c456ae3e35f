#pragma once
#include "factions/invasion/InvasionTeam_r28.h"
#include "factions/invasion/InvasionUserSlotData.h"

class InvasionTeamData_R28;
class RewardEntry;

// What the player has earned in an invasion.
class UserRewardInfo_R28 {
public:
    void ParseData(const Value& record);

    std::string invasionID;
    bool isClaimedReward = false;
    List<Ptr<RewardEntry>> listRewards;
};

// The player in the present invasion; a new record with each answer of the server.
class UserInvasionInfo_R28 {
public:
    UserInvasionInfo_R28() = default;
    explicit UserInvasionInfo_R28(const Value& payload);

    bool isJoinedTeam() const; // of the invasion that the schedule names
    bool isOtherTeams() const; // that team belongs to another faction than his

    std::string userID;
    int totalTalent = 0, curRankInBattle = 1;
    bool isLeader = false;
    Ptr<InvasionTeam_r28> userTeam = New<InvasionTeam_r28>(); // never none
    UserRewardInfo_R28 userReward;
    List<InvasionWrestler_R28> usedWrestlers; // who cannot do anything else
};

// The player's faction in it; or any other, as a row of the season's ranking.
class FactionInvasionInfo_R28 {
public:
    FactionInvasionInfo_R28() = default;
    explicit FactionInvasionInfo_R28(const Value& payload);

    std::string factionName, factionSymbol;
    int factionTier = 0, factionMember = 0;
    int rankSeason = 0, pointSeason = 0;
    float pointSeasonReset = 0;        // the same points, by which the ranking is sorted
    std::string invasionIdTeamFaction; // to which the next belongs
    List<InvasionTeamScoreDetail_R28> allTeamScoreDetail;
    List<Ptr<InvasionTeamData_R28>> listInvasionTeamResults;
};
