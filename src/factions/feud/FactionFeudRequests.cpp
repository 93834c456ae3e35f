/*
 * Builds the feud's requests: each function passes a path, its fields, the caller's callback and
 * some options to Post and returns the unsent result. Paths under lk_faction_feud/ go without the
 * feudServer option, while those under lk_ff/ set it and have answer types ending in R56, which
 * keeps the two sets of answers apart. Joining or leaving a team, claiming or releasing an
 * opponent and ending a brawl on the newer server also send private_ip. That address is read from
 * the FactionFeudManager while the request is built, so the manager must exist by then.
 */
#include "factions/feud/FactionFeudRequests.h"

#include "factions/feud/FactionFeudManager.h"
#include "net/ICMPMessageType.h"
#include "net/RequestBuilder.h"

namespace Multiplayer {

// The machine that holds this feud, behind the feud server.
static PayloadField PrivateIp() { return {"private_ip", FactionFeudManager::Instance()->privateIpWithoutPort}; }

UnsentRequest GetFactionFeud(MessageCallback callback)
{
    // This path lacks the inner faction_feud/ part that the other requests under lk_faction_feud/
    // have.
    return Post("lk_faction_feud/get_feud/", {}, std::move(callback), {.answer = ICMPMessageType::GET_FACTION_FEUD});
}

UnsentRequest GetFeudState(MessageCallback callback)
{
    return Post("lk_faction_feud/faction_feud/get_feud_state/", {}, std::move(callback), {.answer = ICMPMessageType::FF_GET_FEUD_STATE});
}

UnsentRequest SaveFeudRoster(
    const std::string& factionFeudId, const List<std::string>& wrestlerIds, int totalTalent, int totalTalentBoost, MessageCallback callback)
{
    // The ids are packed into one field as JSON text, because this request doesn't ask for a JSON
    // body. Both talent totals come from the caller and aren't compared with the ids here.
    return Post("lk_faction_feud/faction_feud/save_individual_faction_feud_roster/",
        {{"faction_feud_id", factionFeudId}, {"wrestler_ids", JsonText(wrestlerIds)}, {"total_talent", totalTalent},
            {"total_talent_boost", totalTalentBoost}},
        std::move(callback), {.answer = ICMPMessageType::SAVE_FEUD_ROSTER});
}

UnsentRequest DeleteFeudRoster(const std::string& factionFeudId, MessageCallback callback)
{
    // No options are given, so the answer type keeps its default; a caller who needs the result
    // should pass a callback.
    return Post(
        "lk_faction_feud/faction_feud/remove_individual_faction_feud_roster/", {{"faction_feud_id", factionFeudId}}, std::move(callback));
}

UnsentRequest GetFeudRosters(const std::string& factionFeudId, MessageCallback callback)
{
    return Post("lk_faction_feud/faction_feud/get_faction_feud_rosters/", {{"faction_feud_id", factionFeudId}}, std::move(callback));
}

UnsentRequest GetIndividualFeudRosters(const std::string& factionFeudId, MessageCallback callback)
{
    // Names no user; the overload with a userId adds the field user_id to the same path.
    return Post("lk_faction_feud/faction_feud/get_individual_faction_feud_roster/", {{"faction_feud_id", factionFeudId}},
        std::move(callback), {.answer = ICMPMessageType::FF_GET_INDIVIDUAL_ROSTER});
}

UnsentRequest GetIndividualFeudRosters(const std::string& factionFeudId, const std::string& userId, MessageCallback callback)
{
    // Sets no answer type, so this roster isn't marked as FF_GET_INDIVIDUAL_ROSTER and can't be
    // mistaken by its type for the answer to the overload without a user.
    return Post("lk_faction_feud/faction_feud/get_individual_faction_feud_roster/",
        {{"faction_feud_id", factionFeudId}, {"user_id", userId}}, std::move(callback));
}

UnsentRequest JoinFeudMatchmaker(MessageCallback callback)
{
    return Post("lk_faction_feud/faction_feud/join_faction_feud_matchmaker/", {}, std::move(callback));
}

UnsentRequest JoinTeam(MessageCallback callback, int forceJoin, int fixTeam)
{
    // Both numbers are sent even when they are 0, so the server sees the defaults rather than
    // missing fields.
    return Post("lk_faction_feud/faction_feud/join_team/", {{"force_join", forceJoin}, {"fix_team", fixTeam}}, std::move(callback));
}

UnsentRequest LeaveTeam(MessageCallback callback) { return Post("lk_faction_feud/faction_feud/leave_team/", {}, std::move(callback)); }

UnsentRequest GetCurrentTeam(MessageCallback callback)
{
    return Post("lk_faction_feud/faction_feud/get_current_team/", {}, std::move(callback));
}

UnsentRequest GetPendingTeamData(MessageCallback callback)
{
    return Post("lk_faction_feud/faction_feud/get_pending_team_data/", {}, std::move(callback),
        {.answer = ICMPMessageType::FF_GET_PENDING_TEAM_DATA});
}

UnsentRequest GetTeamData(const std::string& teamId, MessageCallback callback)
{
    // The id is sent as given, even when empty. GetPlayerTeamData is the one that leaves the field
    // out.
    return Post("lk_faction_feud/faction_feud/get_team_data/", {{"team_id", teamId}}, std::move(callback),
        {.answer = ICMPMessageType::FF_GET_TEAM_DATA});
}

UnsentRequest GetPlayerTeamData(MessageCallback callback)
{
    // Without team_id the server has to work out the team from the player. The answer type is the
    // same as for GetTeamData, so the type alone doesn't tell whose team has come.
    return Post("lk_faction_feud/faction_feud/get_team_data/", {}, std::move(callback), {.answer = ICMPMessageType::FF_GET_TEAM_DATA});
}

UnsentRequest ClaimOpponent(
    const std::string& factionFeudId, const std::string& brawlId, const std::string& opponentId, MessageCallback callback)
{
    // The feud, the brawl and the opponent together name the claim; ReleaseOpponent takes the same
    // three.
    return Post("lk_faction_feud/faction_feud/claim_opponent/",
        {{"faction_feud_id", factionFeudId}, {"brawl_id", brawlId}, {"opponent_id", opponentId}}, std::move(callback),
        {.answer = ICMPMessageType::FF_CLAIM_OPPONENT});
}

UnsentRequest ReleaseOpponent(
    const std::string& factionFeudId, const std::string& brawlId, const std::string& opponentId, MessageCallback callback)
{
    return Post("lk_faction_feud/faction_feud/release_opponent/",
        {{"faction_feud_id", factionFeudId}, {"brawl_id", brawlId}, {"opponent_id", opponentId}}, std::move(callback),
        {.answer = ICMPMessageType::FF_RELEASE_OPPONENT});
}

UnsentRequest GetBrawlProgress(const std::string& brawlId, MessageCallback callback)
{
    return Post("lk_faction_feud/faction_feud/get_brawl_progress/", {{"brawl_id", brawlId}}, std::move(callback),
        {.answer = ICMPMessageType::GET_BRAWL_PROGRESS});
}

UnsentRequest GetFactionFeudLeaderboard(const std::string& factionFeudId, MessageCallback callback)
{
    return Post("lk_faction_feud/faction_feud/get_leaderboard/", {{"faction_feud_id", factionFeudId}}, std::move(callback),
        {.answer = ICMPMessageType::GET_FEUD_LEADERBOARD});
}

UnsentRequest GetFactionFeudUserLeaderboard(const std::string& factionFeudId, MessageCallback callback)
{
    return Post("lk_faction_feud/faction_feud/get_user_leaderboard/", {{"faction_feud_id", factionFeudId}}, std::move(callback),
        {.answer = ICMPMessageType::FF_GET_USER_LEADERBOARD});
}

UnsentRequest GetPreviousFactionFeudLeaderboard(MessageCallback callback)
{
    // Needs no feud id, unlike the current leaderboard, but shares its answer type. Code that
    // handles GET_FEUD_LEADERBOARD can't tell from the type which of the two it holds.
    return Post("lk_faction_feud/faction_feud/get_previous_leaderboard/", {}, std::move(callback),
        {.answer = ICMPMessageType::GET_FEUD_LEADERBOARD});
}

UnsentRequest GetPreviousFactionFeudUserLeaderboard(MessageCallback callback)
{
    // Here, too, the previous and the current board arrive under one type,
    // FF_GET_USER_LEADERBOARD.
    return Post("lk_faction_feud/faction_feud/get_previous_user_leaderboard/", {}, std::move(callback),
        {.answer = ICMPMessageType::FF_GET_USER_LEADERBOARD});
}

UnsentRequest GetFeudStateR56(MessageCallback callback)
{
    // The options are designated initialisers, which C++ accepts only in the order of their
    // declaration: feudServer, jsonBody, isPurchase, answer.
    return Post("lk_ff/get_feud_state/", {}, std::move(callback), {.feudServer = true, .answer = ICMPMessageType::FF_GET_FEUD_STATE_R56});
}

UnsentRequest GetRoutingFeudHubR56(MessageCallback callback)
{
    return Post("lk_ff/get_routing_feud_hub/", {}, std::move(callback),
        {.feudServer = true, .answer = ICMPMessageType::FF_GET_ROUTING_FEUD_HUB_R56});
}

UnsentRequest GetFeudTeamDataR56(MessageCallback callback)
{
    return Post("lk_ff/get_team_data/", {}, std::move(callback), {.feudServer = true, .answer = ICMPMessageType::FF_GET_TEAM_DATA_R56});
}

UnsentRequest GetUpdateLeaderboardR56(MessageCallback callback)
{
    return Post("lk_ff/get_update_leaderboard/", {}, std::move(callback),
        {.feudServer = true, .answer = ICMPMessageType::FF_GET_UPDATE_LEADERBOARD_R56});
}

UnsentRequest JoinTeamR56(MessageCallback callback, int forceJoin, int fixTeam)
{
    // Beyond what JoinTeam sends, this names the feud's machine, uses a JSON body and sets
    // isPurchase. Leaving a team, claiming an opponent and saving a roster set that flag as well.
    return Post("lk_ff/join_team/", {{"force_join", forceJoin}, {"fix_team", fixTeam}, PrivateIp()}, std::move(callback),
        {.feudServer = true, .jsonBody = true, .isPurchase = true, .answer = ICMPMessageType::FF_JOIN_TEAM_R56});
}

UnsentRequest LeaveTeamR56(MessageCallback callback)
{
    // The address is the only field: neither the team nor the player is named in the payload.
    return Post("lk_ff/leave_team/", {PrivateIp()}, std::move(callback),
        {.feudServer = true, .jsonBody = true, .isPurchase = true, .answer = ICMPMessageType::FF_LEAVE_TEAM_R56});
}

UnsentRequest FeudClaimOpponentR56(
    const std::string& factionFeudId, const std::string& brawlId, const std::string& opponentId, MessageCallback callback)
{
    return Post("lk_ff/claim_opponent/",
        {{"faction_feud_id", factionFeudId}, {"brawl_id", brawlId}, {"opponent_id", opponentId}, PrivateIp()}, std::move(callback),
        {.feudServer = true, .jsonBody = true, .isPurchase = true, .answer = ICMPMessageType::FEUD_CLAIM_OPPONENT_R56});
}

UnsentRequest FeudReleaseOpponentR56(
    const std::string& factionFeudId, const std::string& brawlId, const std::string& opponentId, MessageCallback callback)
{
    // Takes the same fields as the claim but doesn't set isPurchase, so the two option lists
    // aren't interchangeable.
    return Post("lk_ff/release_opponent/",
        {{"faction_feud_id", factionFeudId}, {"brawl_id", brawlId}, {"opponent_id", opponentId}, PrivateIp()}, std::move(callback),
        {.feudServer = true, .jsonBody = true, .answer = ICMPMessageType::FEUD_RELEASE_OPPONENT_R56});
}

UnsentRequest FeudGetCurrentOpponentR56(MessageCallback callback)
{
    return Post("lk_ff/get_current_opponent/", {}, std::move(callback),
        {.feudServer = true, .answer = ICMPMessageType::FEUD_GET_CURRENT_OPPONENT_R56});
}

UnsentRequest FeudEndBrawlR56(std::optional<bool> win, MessageCallback callback)
{
    // There are three cases: true and false go as a digit, and an unset win goes as empty text, so
    // the field is present each time. The test must come before *win, since reading an empty
    // optional is undefined behaviour.
    return Post("lk_ff/end_brawl/", {{"win", win ? Digit(*win) : ""}, PrivateIp()}, std::move(callback),
        {.feudServer = true, .jsonBody = true, .answer = ICMPMessageType::FEUD_END_BRAWL_R56});
}

UnsentRequest FeudGetEndBrawlR56(std::optional<bool>, MessageCallback callback)
{
    // Has the same signature as FeudEndBrawlR56, so callers can use either in the same way, but
    // the payload is empty and no outcome is reported.
    return Post("lk_ff/get_end_brawl/", {}, std::move(callback),
        {.feudServer = true, .jsonBody = true, .answer = ICMPMessageType::FEUD_GET_END_BRAWL_R56});
}

UnsentRequest SaveFeudRosterR56(
    const std::string& factionFeudId, const List<std::string>& wrestlerIds, int totalTalent, int totalTalentBoost, MessageCallback callback)
{
    // JsonList puts the ids into the JSON body as a list, where SaveFeudRoster sends them as one
    // text. Swapping the two helpers would change what the server receives.
    return Post("lk_ff/save_feud_roster/",
        {{"faction_feud_id", factionFeudId}, {"wrestler_ids", JsonList(wrestlerIds)}, {"total_talent", totalTalent},
            {"total_talent_boost", totalTalentBoost}},
        std::move(callback),
        {.feudServer = true, .jsonBody = true, .isPurchase = true, .answer = ICMPMessageType::FEUD_SAVE_FEUD_ROSTER_R56});
}

UnsentRequest DebugFactionFeudFillTeamWithBotsR56(MessageCallback callback)
{
    // Goes out under lk_faction_feud/ and without feudServer, though it names the feud's machine
    // like the newer requests. No answer type is set.
    return Post("lk_faction_feud/faction_feud/fill_team_with_bots/", {PrivateIp()}, std::move(callback));
}

UnsentRequest DebugFactionFeudGenerateOpponentsR56(MessageCallback callback)
{
    // Built like the request above: the older path, with private_ip as the only field.
    return Post("lk_faction_feud/faction_feud/generate_opponents/", {PrivateIp()}, std::move(callback));
}

}
