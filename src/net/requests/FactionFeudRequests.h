#pragma once
#include "engine/core/List.h"
#include "net/TFServerOp.h"

// The feud of two factions. Its newer half has a server of its own.
namespace Multiplayer {
Ptr<TFServerOp> GetFactionFeud(MessageCallback callback = nullptr); // answered by GET_FACTION_FEUD
Ptr<TFServerOp> GetFeudState(MessageCallback callback = nullptr);   // answered by FF_GET_FEUD_STATE
// answered by SAVE_FEUD_ROSTER
Ptr<TFServerOp> SaveFeudRoster(const std::string& factionFeudId, const List<std::string>& wrestlerIds, int totalTalent,
    int totalTalentBoost, MessageCallback callback = nullptr);
Ptr<TFServerOp> DeleteFeudRoster(const std::string& factionFeudId, MessageCallback callback = nullptr);
Ptr<TFServerOp> GetFeudRosters(const std::string& factionFeudId, MessageCallback callback = nullptr);
// answered by FF_GET_INDIVIDUAL_ROSTER
Ptr<TFServerOp> GetIndividualFeudRosters(const std::string& factionFeudId, MessageCallback callback = nullptr);
Ptr<TFServerOp> GetIndividualFeudRosters(const std::string& factionFeudId, const std::string& userId, MessageCallback callback = nullptr);
Ptr<TFServerOp> JoinFeudMatchmaker(MessageCallback callback = nullptr);
Ptr<TFServerOp> JoinTeam(MessageCallback callback = nullptr, int forceJoin = 0, int fixTeam = 0);
Ptr<TFServerOp> LeaveTeam(MessageCallback callback = nullptr);
Ptr<TFServerOp> GetCurrentTeam(MessageCallback callback = nullptr);
Ptr<TFServerOp> GetPendingTeamData(MessageCallback callback = nullptr);                     // answered by FF_GET_PENDING_TEAM_DATA
Ptr<TFServerOp> GetTeamData(const std::string& teamId, MessageCallback callback = nullptr); // answered by FF_GET_TEAM_DATA
Ptr<TFServerOp> GetPlayerTeamData(MessageCallback callback = nullptr);                      // answered by FF_GET_TEAM_DATA
Ptr<TFServerOp> ClaimOpponent(
    const std::string& factionFeudId, const std::string& brawlId, const std::string& opponentId, MessageCallback callback = nullptr);
// answered by FF_RELEASE_OPPONENT
Ptr<TFServerOp> ReleaseOpponent(
    const std::string& factionFeudId, const std::string& brawlId, const std::string& opponentId, MessageCallback callback = nullptr);
Ptr<TFServerOp> GetBrawlProgress(const std::string& brawlId, MessageCallback callback = nullptr); // answered by GET_BRAWL_PROGRESS
// answered by GET_FEUD_LEADERBOARD
Ptr<TFServerOp> GetFactionFeudLeaderboard(const std::string& factionFeudId, MessageCallback callback = nullptr);
// answered by FF_GET_USER_LEADERBOARD
Ptr<TFServerOp> GetFactionFeudUserLeaderboard(const std::string& factionFeudId, MessageCallback callback = nullptr);
Ptr<TFServerOp> GetPreviousFactionFeudLeaderboard(MessageCallback callback = nullptr);     // answered by GET_FEUD_LEADERBOARD
Ptr<TFServerOp> GetPreviousFactionFeudUserLeaderboard(MessageCallback callback = nullptr); // answered by FF_GET_USER_LEADERBOARD
Ptr<TFServerOp> GetFeudStateR56(MessageCallback callback = nullptr);                       // answered by FF_GET_FEUD_STATE_R56
Ptr<TFServerOp> GetRoutingFeudHubR56(MessageCallback callback = nullptr);                  // answered by FF_GET_ROUTING_FEUD_HUB_R56
Ptr<TFServerOp> GetFeudTeamDataR56(MessageCallback callback = nullptr);                    // answered by FF_GET_TEAM_DATA_R56
Ptr<TFServerOp> GetUpdateLeaderboardR56(MessageCallback callback = nullptr);               // answered by FF_GET_UPDATE_LEADERBOARD_R56
Ptr<TFServerOp> JoinTeamR56(MessageCallback callback = nullptr, int forceJoin = 0, int fixTeam = 0); // answered by FF_JOIN_TEAM_R56
Ptr<TFServerOp> LeaveTeamR56(MessageCallback callback = nullptr);                                    // answered by FF_LEAVE_TEAM_R56
Ptr<TFServerOp> FeudClaimOpponentR56(
    const std::string& factionFeudId, const std::string& brawlId, const std::string& opponentId, MessageCallback callback = nullptr);
// answered by FEUD_RELEASE_OPPONENT_R56
Ptr<TFServerOp> FeudReleaseOpponentR56(
    const std::string& factionFeudId, const std::string& brawlId, const std::string& opponentId, MessageCallback callback = nullptr);
Ptr<TFServerOp> FeudGetCurrentOpponentR56(MessageCallback callback = nullptr);                // answered by FEUD_GET_CURRENT_OPPONENT_R56
Ptr<TFServerOp> FeudEndBrawlR56(std::optional<bool> win, MessageCallback callback = nullptr); // answered by FEUD_END_BRAWL_R56
Ptr<TFServerOp> FeudGetEndBrawlR56(std::optional<bool> win, MessageCallback callback = nullptr); // answered by FEUD_GET_END_BRAWL_R56
// answered by FEUD_SAVE_FEUD_ROSTER_R56
Ptr<TFServerOp> SaveFeudRosterR56(const std::string& factionFeudId, const List<std::string>& wrestlerIds, int totalTalent,
    int totalTalentBoost, MessageCallback callback = nullptr);

// For developers
Ptr<TFServerOp> DebugFactionFeudFillTeamWithBotsR56(MessageCallback callback = nullptr);
Ptr<TFServerOp> DebugFactionFeudGenerateOpponentsR56(MessageCallback callback = nullptr);
}
