#pragma once
#include "engine/core/List.h"
#include "net/TFServerOp.h"

// The feud of two factions. Its newer half has a server of its own.
namespace Multiplayer {
UnsentRequest GetFactionFeud(MessageCallback callback = nullptr); // answered by GET_FACTION_FEUD
UnsentRequest GetFeudState(MessageCallback callback = nullptr);   // answered by FF_GET_FEUD_STATE
// answered by SAVE_FEUD_ROSTER
UnsentRequest SaveFeudRoster(const std::string& factionFeudId, const List<std::string>& wrestlerIds, int totalTalent, int totalTalentBoost,
    MessageCallback callback = nullptr);
UnsentRequest DeleteFeudRoster(const std::string& factionFeudId, MessageCallback callback = nullptr);
UnsentRequest GetFeudRosters(const std::string& factionFeudId, MessageCallback callback = nullptr);
// answered by FF_GET_INDIVIDUAL_ROSTER
UnsentRequest GetIndividualFeudRosters(const std::string& factionFeudId, MessageCallback callback = nullptr);
UnsentRequest GetIndividualFeudRosters(const std::string& factionFeudId, const std::string& userId, MessageCallback callback = nullptr);
UnsentRequest JoinFeudMatchmaker(MessageCallback callback = nullptr);
UnsentRequest JoinTeam(MessageCallback callback = nullptr, int forceJoin = 0, int fixTeam = 0);
UnsentRequest LeaveTeam(MessageCallback callback = nullptr);
UnsentRequest GetCurrentTeam(MessageCallback callback = nullptr);
UnsentRequest GetPendingTeamData(MessageCallback callback = nullptr);                     // answered by FF_GET_PENDING_TEAM_DATA
UnsentRequest GetTeamData(const std::string& teamId, MessageCallback callback = nullptr); // answered by FF_GET_TEAM_DATA
UnsentRequest GetPlayerTeamData(MessageCallback callback = nullptr);                      // answered by FF_GET_TEAM_DATA
UnsentRequest ClaimOpponent(
    const std::string& factionFeudId, const std::string& brawlId, const std::string& opponentId, MessageCallback callback = nullptr);
// answered by FF_RELEASE_OPPONENT
UnsentRequest ReleaseOpponent(
    const std::string& factionFeudId, const std::string& brawlId, const std::string& opponentId, MessageCallback callback = nullptr);
UnsentRequest GetBrawlProgress(const std::string& brawlId, MessageCallback callback = nullptr); // answered by GET_BRAWL_PROGRESS
// answered by GET_FEUD_LEADERBOARD
UnsentRequest GetFactionFeudLeaderboard(const std::string& factionFeudId, MessageCallback callback = nullptr);
// answered by FF_GET_USER_LEADERBOARD
UnsentRequest GetFactionFeudUserLeaderboard(const std::string& factionFeudId, MessageCallback callback = nullptr);
UnsentRequest GetPreviousFactionFeudLeaderboard(MessageCallback callback = nullptr);     // answered by GET_FEUD_LEADERBOARD
UnsentRequest GetPreviousFactionFeudUserLeaderboard(MessageCallback callback = nullptr); // answered by FF_GET_USER_LEADERBOARD
UnsentRequest GetFeudStateR56(MessageCallback callback = nullptr);                       // answered by FF_GET_FEUD_STATE_R56
UnsentRequest GetRoutingFeudHubR56(MessageCallback callback = nullptr);                  // answered by FF_GET_ROUTING_FEUD_HUB_R56
UnsentRequest GetFeudTeamDataR56(MessageCallback callback = nullptr);                    // answered by FF_GET_TEAM_DATA_R56
UnsentRequest GetUpdateLeaderboardR56(MessageCallback callback = nullptr);               // answered by FF_GET_UPDATE_LEADERBOARD_R56
UnsentRequest JoinTeamR56(MessageCallback callback = nullptr, int forceJoin = 0, int fixTeam = 0); // answered by FF_JOIN_TEAM_R56
UnsentRequest LeaveTeamR56(MessageCallback callback = nullptr);                                    // answered by FF_LEAVE_TEAM_R56
UnsentRequest FeudClaimOpponentR56(
    const std::string& factionFeudId, const std::string& brawlId, const std::string& opponentId, MessageCallback callback = nullptr);
// answered by FEUD_RELEASE_OPPONENT_R56
UnsentRequest FeudReleaseOpponentR56(
    const std::string& factionFeudId, const std::string& brawlId, const std::string& opponentId, MessageCallback callback = nullptr);
UnsentRequest FeudGetCurrentOpponentR56(MessageCallback callback = nullptr);                   // answered by FEUD_GET_CURRENT_OPPONENT_R56
UnsentRequest FeudEndBrawlR56(std::optional<bool> win, MessageCallback callback = nullptr);    // answered by FEUD_END_BRAWL_R56
UnsentRequest FeudGetEndBrawlR56(std::optional<bool> win, MessageCallback callback = nullptr); // answered by FEUD_GET_END_BRAWL_R56
// answered by FEUD_SAVE_FEUD_ROSTER_R56
UnsentRequest SaveFeudRosterR56(const std::string& factionFeudId, const List<std::string>& wrestlerIds, int totalTalent,
    int totalTalentBoost, MessageCallback callback = nullptr);

// For developers
UnsentRequest DebugFactionFeudFillTeamWithBotsR56(MessageCallback callback = nullptr);
UnsentRequest DebugFactionFeudGenerateOpponentsR56(MessageCallback callback = nullptr);
}
