#pragma once
#include "engine/core/List.h"
#include "engine/core/Map.h"
#include "engine/core/Ptr.h"

#include <array>
#include <limits>
#include <string>

class AllianceData;
class Value;
enum class NudgeType : int;

// A player as a faction sees him: a member, or somebody who wants to be one. AllianceManager knows them by id.
class AllianceUserData {
public:
    static constexpr int kNoRank = std::numeric_limits<int>::max(); // of a role that has no row

    struct FavoriteSS {
        std::string SSID; // empty: none
        int Talent = 0, StartedRarity = 0;
    };

    // `faction` is the one whose record names him, if any. Throws a ValueError when the record can't be read.
    static Ptr<AllianceUserData> LoadFromDict(const Value& member, const Ptr<AllianceData>& faction = nullptr);

    // ---- Roles: rows of FactionPermissionsDataManager. A lower rank is a higher role.
    struct Standing {
        std::string role = "Recruit";
        int rank = 2;
    };
    static Standing LoadRankAndRole(const Value& member);
    static int RoleToRank(std::string_view role);
    static std::string RankToRole(int rank);
    std::string GetRoleName() const;                             // in the player's language
    static std::string LoadLocalizedRole(std::string_view role); // empty for one that the game doesn't know
    // What a promotion leads to; roles that the faction's level hasn't opened may be left out.
    static std::string GetPromotedRole(const Ptr<AllianceUserData>& member, int factionLevel);
    static std::string GetDemotedRole(const Ptr<AllianceUserData>& member, int factionLevel);

    std::string GetLastOnlineText() const; // "Online", "3 hours ago"
    void SetNudgeCountdown(uint32_t time, NudgeType type);

    std::string Id, Name;
    std::string Role = "Recruit";
    int Rank = 2;
    int X = 0, Z = 0, Shard = 0;
    int64_t LastOnline = 0; // Unix milliseconds
    int Helps = 0;          // healings given to the faction
    int PlayerLevel = 0, PlayerPower = 0, StorePurchase = 0, RosterCount = 0;
    int PlayerRankInFaction = 0;                  // by power, from 1; the roster counts it
    std::array<FavoriteSS, 3> FavoriteSSList;     // the best superstars
    Map<std::string, std::string> PVE_HighestIDS; // the furthest quest of each campaign
    int64_t PVEProgress = 0;                      // experience
    int PVPHighestNotoriety = 0, PVPNotoriety = 0;
    std::string PVPLeagueID;
    int64_t FightCardMatchWin = 0, FightCardTotalPointInLifeTime = 0;
    uint32_t SubscriptionEnd = 0, VipEnd = 0; // Unix seconds
    int VipPoint = 0;
    std::string InvasionTeamId;
    int PlayerLeague = 1;
    uint32_t NudgeCountdown = 0, MassNudgeCountdown = 0, RbeNudgeCountdown = 0, FeudNudgeCountdown = 0; // Unix seconds
    Ptr<AllianceData> allianceData; // that the server named with him; may be none
};
