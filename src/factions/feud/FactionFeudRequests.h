/*
 * Declares the requests about feuds, teams, rosters, claims, brawls and leaderboards. Each
 * function returns its request unsent, and ids are passed on as given. The names ending in R56
 * form the newer set; apart from the two for developers, they go to the feud server. A caller
 * should stay within one set for a task, as the answers of the two sets have different types.
 */
#pragma once
#include "engine/core/List.h"
#include "net/TFServerOp.h"

// The feud of two factions. Its newer half has a server of its own.
namespace Multiplayer {
UnsentRequest GetFactionFeud(MessageCallback callback = nullptr);
UnsentRequest GetFeudState(MessageCallback callback = nullptr);
// The totals are the caller's to compute; the function only forwards them.
UnsentRequest SaveFeudRoster(const std::string& factionFeudId, const List<std::string>& wrestlerIds, int totalTalent, int totalTalentBoost,
    MessageCallback callback = nullptr);
UnsentRequest DeleteFeudRoster(const std::string& factionFeudId, MessageCallback callback = nullptr);
UnsentRequest GetFeudRosters(const std::string& factionFeudId, MessageCallback callback = nullptr);
UnsentRequest GetIndividualFeudRosters(const std::string& factionFeudId, MessageCallback callback = nullptr);
// A string as the second argument selects this overload, and a callback there selects the one
// above.
UnsentRequest GetIndividualFeudRosters(const std::string& factionFeudId, const std::string& userId, MessageCallback callback = nullptr);
UnsentRequest JoinFeudMatchmaker(MessageCallback callback = nullptr);
// The callback comes first, so a caller who wants to set forceJoin or fixTeam has to write it out,
// if only as nullptr. JoinTeamR56 has the same order.
UnsentRequest JoinTeam(MessageCallback callback = nullptr, int forceJoin = 0, int fixTeam = 0);
UnsentRequest LeaveTeam(MessageCallback callback = nullptr);
UnsentRequest GetCurrentTeam(MessageCallback callback = nullptr);
UnsentRequest GetPendingTeamData(MessageCallback callback = nullptr);
UnsentRequest GetTeamData(const std::string& teamId, MessageCallback callback = nullptr);
// For the player's own team, when no team id is at hand.
UnsentRequest GetPlayerTeamData(MessageCallback callback = nullptr);
UnsentRequest ClaimOpponent(
    const std::string& factionFeudId, const std::string& brawlId, const std::string& opponentId, MessageCallback callback = nullptr);
UnsentRequest ReleaseOpponent(
    const std::string& factionFeudId, const std::string& brawlId, const std::string& opponentId, MessageCallback callback = nullptr);
UnsentRequest GetBrawlProgress(const std::string& brawlId, MessageCallback callback = nullptr);
UnsentRequest GetFactionFeudLeaderboard(const std::string& factionFeudId, MessageCallback callback = nullptr);
UnsentRequest GetFactionFeudUserLeaderboard(const std::string& factionFeudId, MessageCallback callback = nullptr);
// The two requests for previous boards take no feud id, so they work without knowing the last
// feud.
UnsentRequest GetPreviousFactionFeudLeaderboard(MessageCallback callback = nullptr);
UnsentRequest GetPreviousFactionFeudUserLeaderboard(MessageCallback callback = nullptr);
UnsentRequest GetFeudStateR56(MessageCallback callback = nullptr);
UnsentRequest GetRoutingFeudHubR56(MessageCallback callback = nullptr);
UnsentRequest GetFeudTeamDataR56(MessageCallback callback = nullptr);
UnsentRequest GetUpdateLeaderboardR56(MessageCallback callback = nullptr);
UnsentRequest JoinTeamR56(MessageCallback callback = nullptr, int forceJoin = 0, int fixTeam = 0);
UnsentRequest LeaveTeamR56(MessageCallback callback = nullptr);
UnsentRequest FeudClaimOpponentR56(
    const std::string& factionFeudId, const std::string& brawlId, const std::string& opponentId, MessageCallback callback = nullptr);
UnsentRequest FeudReleaseOpponentR56(
    const std::string& factionFeudId, const std::string& brawlId, const std::string& opponentId, MessageCallback callback = nullptr);
UnsentRequest FeudGetCurrentOpponentR56(MessageCallback callback = nullptr);
// The outcome has no default, so each caller must decide; std::nullopt stands for a brawl without
// a stated result.
UnsentRequest FeudEndBrawlR56(std::optional<bool> win, MessageCallback callback = nullptr);
UnsentRequest FeudGetEndBrawlR56(std::optional<bool> win, MessageCallback callback = nullptr);
// Takes the same arguments in the same order as SaveFeudRoster; only the way they are sent
// differs.
UnsentRequest SaveFeudRosterR56(const std::string& factionFeudId, const List<std::string>& wrestlerIds, int totalTalent,
    int totalTalentBoost, MessageCallback callback = nullptr);

// For developers
UnsentRequest DebugFactionFeudFillTeamWithBotsR56(MessageCallback callback = nullptr);
UnsentRequest DebugFactionFeudGenerateOpponentsR56(MessageCallback callback = nullptr);
}
