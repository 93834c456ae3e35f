/*
 * Turns each faction action into one server request: a function names an endpoint under
 * ic_syndicate/, packs its arguments into named fields and returns the operation that Post gives
 * back. The callback is taken by value and moved into Post, so it can't be used again after that
 * call. The functions keep no state of their own, but three of them raise a flag on
 * AllianceManager or LRGlobals before posting, so that other code can tell a request was started.
 * Paths and field names are the contract with the server and often say syndicate where the C++
 * names say alliance or faction.
 */
#include "net/requests/FactionRequests.h"

#include "battle/rules/LRGlobals.h"
#include "factions/AllianceManager.h"
#include "net/RequestBuilder.h"
#include "ui/UIManager.h"

namespace Multiplayer {

// Takes no player id, so the request has no field saying whose faction is wanted.
Ptr<TFServerOp> GetPlayerAlliance(MessageCallback callback)
{
    // Raised before the request goes out, so it records that the question was asked, not that an
    // answer came. AllianceManager must exist by then, because its instance is dereferenced here.
    AllianceManager::Instance()->SentGetPlayerFaction = true;
    return Post("ic_syndicate/get_player_syndicate/", {}, std::move(callback));
}

Ptr<TFServerOp> GetFactionData(const std::string& allianceId, MessageCallback callback)
{
    return Post("ic_syndicate/get_syndicate/", {{"syndicate_id", allianceId}}, std::move(callback));
}

Ptr<TFServerOp> GetOtherAlliances(const List<std::string>& allianceIds, MessageCallback callback)
{
    // The whole list goes through JsonText into the single field syndicate_ids, not one field per
    // id. An empty list isn't filtered out and still causes a request.
    return Post("ic_syndicate/get_other_syndicates/", {{"syndicate_ids", JsonText(allianceIds)}}, std::move(callback));
}

Ptr<TFServerOp> DoesAllianceExist(const std::string& allianceId, MessageCallback callback)
{
    return Post("ic_syndicate/does_syndicate_exist/", {{"syndicate_id", allianceId}}, std::move(callback));
}

Ptr<TFServerOp> GetOpenAlliances(MessageCallback callback) { return Post("ic_syndicate/get_open_syndicates/", {}, std::move(callback)); }

// Uses the same syndicate_name field as GetAllAlliancesByName; only the path decides whether the
// search is limited to open factions.
Ptr<TFServerOp> GetOpenAlliancesByName(const std::string& name, MessageCallback callback)
{
    return Post("ic_syndicate/get_open_syndicates_by_name/", {{"syndicate_name", name}}, std::move(callback));
}

Ptr<TFServerOp> GetAllAlliancesByName(const std::string& name, MessageCallback callback)
{
    return Post("ic_syndicate/get_all_syndicates_by_name/", {{"syndicate_name", name}}, std::move(callback));
}

// Eight strings in a row share one type, so swapped arguments still compile; check the order at
// the call against this list. The fields are paired with their values by name, which is why
// league_req can sit before recruitment_status although leagueReq is the last setting in the
// signature.
Ptr<TFServerOp> CreateAlliance(const std::string& tag, const std::string& name, const std::string& description, const std::string& headline,
    const std::string& symbol, const std::string& language, const std::string& recruitmentStatus, const std::string& color, int leagueReq,
    MessageCallback callback)
{
    // Set before Post, so code that runs from the request onwards already sees a creation under
    // way. This function doesn't lower it again, whatever the outcome of the request.
    LRGlobals::CREATING_ALLIANCE = true;
    return Post("ic_syndicate/create_syndicate/",
        {{"tag", tag}, {"name", name}, {"description", description}, {"headline", headline}, {"symbol", symbol}, {"language", language},
            {"league_req", leagueReq}, {"recruitment_status", recruitmentStatus}, {"color", color}},
        std::move(callback));
}

Ptr<TFServerOp> JoinAlliance(const std::string& allianceId, MessageCallback callback)
{
    // Same pattern as CREATING_ALLIANCE: raised ahead of the request and not lowered here, so it
    // can't be read as proof that the join succeeded.
    LRGlobals::JOINING_ALLIANCE = true;
    return Post("ic_syndicate/join_syndicate/", {{"syndicate_id", allianceId}}, std::move(callback));
}

// Sends no faction id, so the choice of faction isn't made on this side. Unlike JoinAlliance, it
// leaves JOINING_ALLIANCE untouched.
Ptr<TFServerOp> JoinHealthyFaction(MessageCallback callback) { return Post("ic_syndicate/join_healthy_faction/", {}, std::move(callback)); }

// The message is passed on as given, and an empty one doesn't stop the application.
Ptr<TFServerOp> ApplyToAlliance(const std::string& allianceId, const std::string& message, MessageCallback callback)
{
    return Post("ic_syndicate/apply_to_syndicate/", {{"syndicate_id", allianceId}, {"message", message}}, std::move(callback));
}

Ptr<TFServerOp> RevokeAllianceApplication(const std::string& allianceId, MessageCallback callback)
{
    return Post("ic_syndicate/revoke_application/", {{"syndicate_id", allianceId}}, std::move(callback));
}

Ptr<TFServerOp> AcceptInviteToAlliance(const std::string& allianceId, MessageCallback callback)
{
    return Post("ic_syndicate/accept_invite/", {{"syndicate_id", allianceId}}, std::move(callback));
}

Ptr<TFServerOp> DeclineInviteToAlliance(const std::string& allianceId, MessageCallback callback)
{
    return Post("ic_syndicate/decline_invite/", {{"syndicate_id", allianceId}}, std::move(callback));
}

Ptr<TFServerOp> CheckPlayerStatus(MessageCallback callback) { return Post("ic_syndicate/check_player_status/", {}, std::move(callback)); }

// This endpoint expects the id under faction_id, not under syndicate_id as the neighbouring
// requests do.
Ptr<TFServerOp> CheckFactionStatus(const std::string& factionId, MessageCallback callback)
{
    return Post("ic_syndicate/check_faction_status/", {{"faction_id", factionId}}, std::move(callback));
}

Ptr<TFServerOp> UpgradeAllianceToR12(MessageCallback callback)
{
    return Post("ic_syndicate/migrate_syndicate_to_r12/", {}, std::move(callback));
}

Ptr<TFServerOp> UpdateLastOnline(MessageCallback callback) { return Post("ic_syndicate/update_last_online/", {}, std::move(callback)); }

// The faction id is accepted but not sent, so the request names only the invited user. The same
// holds for the other functions here whose first parameter has no name: passing a different
// faction id doesn't change what they send.
Ptr<TFServerOp> InviteToAlliance(const std::string&, const std::string& targetUserId, MessageCallback callback)
{
    return Post("ic_syndicate/invite_to_syndicate/", {{"target_user_id", targetUserId}}, std::move(callback));
}

Ptr<TFServerOp> RevokeAllianceInvite(const std::string&, const std::string& targetUserId, MessageCallback callback)
{
    return Post("ic_syndicate/revoke_invite/", {{"target_user_id", targetUserId}}, std::move(callback));
}

// The application is identified by the applicant's user id alone; there is no separate application
// id to keep track of.
Ptr<TFServerOp> ApproveAllianceApplication(const std::string&, const std::string& targetUserId, MessageCallback callback)
{
    return Post("ic_syndicate/approve_application/", {{"target_user_id", targetUserId}}, std::move(callback));
}

Ptr<TFServerOp> RejectAllianceApplication(const std::string&, const std::string& targetUserId, MessageCallback callback)
{
    return Post("ic_syndicate/reject_application/", {{"target_user_id", targetUserId}}, std::move(callback));
}

Ptr<TFServerOp> KickAllianceMember(const std::string&, const std::string& targetUserId, MessageCallback callback)
{
    return Post("ic_syndicate/kick_member/", {{"target_user_id", targetUserId}}, std::move(callback));
}

// Neither the faction id nor the trailing string is sent, so the rank travels only as the integer
// newRank. To send a role as text, call PromoteAllianceMember_V2.
Ptr<TFServerOp> PromoteAllianceMember(
    const std::string&, const std::string& targetUserId, int newRank, MessageCallback callback, const std::string&)
{
    return Post("ic_syndicate/promote_syndicate_member/", {{"target_user_id", targetUserId}, {"new_rank", newRank}}, std::move(callback));
}

// Posts to the r12 path and puts the role text in the field new_rank. With newRole "officer" that
// field holds "officer", whereas PromoteAllianceMember with newRank 3 fills the same field with
// the number 3.
Ptr<TFServerOp> PromoteAllianceMember_V2(
    const std::string&, const std::string& targetUserId, const std::string& newRole, MessageCallback callback)
{
    return Post(
        "ic_syndicate/r12/promote_syndicate_member/", {{"target_user_id", targetUserId}, {"new_rank", newRole}}, std::move(callback));
}

// Sends the same two fields as PromoteAllianceMember. The direction lies only in the path, and
// newRank isn't compared with the member's present rank here.
Ptr<TFServerOp> DemoteAllianceMember(const std::string&, const std::string& targetUserId, int newRank, MessageCallback callback)
{
    return Post("ic_syndicate/demote_syndicate_member/", {{"target_user_id", targetUserId}, {"new_rank", newRank}}, std::move(callback));
}

// Text counterpart of DemoteAllianceMember on the r12 path, again with the role stored under
// new_rank.
Ptr<TFServerOp> DemoteAllianceMember_V2(
    const std::string&, const std::string& targetUserId, const std::string& newRole, MessageCallback callback)
{
    return Post(
        "ic_syndicate/r12/demote_syndicate_member/", {{"target_user_id", targetUserId}, {"new_rank", newRole}}, std::move(callback));
}

// The receiving member goes under new_user_id here, not under target_user_id as in the other
// member requests.
Ptr<TFServerOp> TransferLeadership(const std::string&, const std::string& newUserId, MessageCallback callback)
{
    return Post("ic_syndicate/transfer_leadership/", {{"new_user_id", newUserId}}, std::move(callback));
}

Ptr<TFServerOp> LeaveAlliance(const std::string& allianceId, MessageCallback callback)
{
    // The field's third value is true while gate_faction_security is off and false while it is on.
    // The gate is read on each call, so a change applies from the next request.
    return Post("ic_syndicate/leave_syndicate/", {{"syndicate_id", allianceId, !UIManager::IsGateActive("gate_faction_security")}},
        std::move(callback));
}

// Posts to the same endpoint as LeaveAlliance; the new_leader field is what marks this as a leader
// leaving and naming a successor.
Ptr<TFServerOp> LeaderLeaveAlliance(const std::string&, const std::string& newLeaderId, MessageCallback callback)
{
    return Post("ic_syndicate/leave_syndicate/", {{"new_leader", newLeaderId}}, std::move(callback));
}

Ptr<TFServerOp> DisbandAlliance(const std::string& allianceId, MessageCallback callback)
{
    // Depends on gate_faction_security in the same way as LeaveAlliance, so keep the two
    // conditions in step.
    return Post("ic_syndicate/disband_syndicate/", {{"syndicate_id", allianceId, !UIManager::IsGateActive("gate_faction_security")}},
        std::move(callback));
}

// Blocks a whole faction by its id, whereas AllianceBlockUser blocks one user by user id.
Ptr<TFServerOp> BlockAlliance(const std::string& allianceId, MessageCallback callback)
{
    return Post("ic_syndicate/block_syndicate/", {{"syndicate_id", allianceId}}, std::move(callback));
}

Ptr<TFServerOp> UnblockAlliance(const std::string& allianceId, MessageCallback callback)
{
    return Post("ic_syndicate/unblock_syndicate/", {{"syndicate_id", allianceId}}, std::move(callback));
}

Ptr<TFServerOp> AllianceBlockUser(const std::string&, const std::string& targetUserId, MessageCallback callback)
{
    return Post("ic_syndicate/block_user/", {{"target_user_id", targetUserId}}, std::move(callback));
}

Ptr<TFServerOp> AllianceUnblockUser(const std::string&, const std::string& targetUserId, MessageCallback callback)
{
    return Post("ic_syndicate/unblock_user/", {{"target_user_id", targetUserId}}, std::move(callback));
}

Ptr<TFServerOp> SetAllianceDescription(const std::string&, const std::string& description, MessageCallback callback)
{
    return Post("ic_syndicate/set_syndicate_description/", {{"description", description}}, std::move(callback));
}

Ptr<TFServerOp> SetAllianceHeadline(const std::string&, const std::string& headline, MessageCallback callback)
{
    return Post("ic_syndicate/set_syndicate_headline/", {{"headline", headline}}, std::move(callback));
}

Ptr<TFServerOp> SetAllianceSymbol(const std::string&, const std::string& symbol, MessageCallback callback)
{
    return Post("ic_syndicate/set_syndicate_symbol/", {{"symbol", symbol}}, std::move(callback));
}

Ptr<TFServerOp> SetAllianceColor(const std::string&, const std::string& color, MessageCallback callback)
{
    return Post("ic_syndicate/set_syndicate_color/", {{"color", color}}, std::move(callback));
}

// Carries the same color field as SetAllianceColor, so the path alone separates buying a color
// from applying one.
Ptr<TFServerOp> BuyAllianceColor(const std::string&, const std::string& color, MessageCallback callback)
{
    return Post("ic_syndicate/buy_syndicate_color/", {{"color", color}}, std::move(callback));
}

Ptr<TFServerOp> SetAllianceLanguage(const std::string&, const std::string& language, MessageCallback callback)
{
    return Post("ic_syndicate/set_syndicate_language/", {{"language", language}}, std::move(callback));
}

// The recruitment status is called status here but recruitment_status in CreateAlliance; the two
// names can't be interchanged.
Ptr<TFServerOp> SetAllianceStatus(const std::string&, const std::string& recStatus, MessageCallback callback)
{
    return Post("ic_syndicate/set_syndicate_recruitment_status/", {{"status", recStatus}}, std::move(callback));
}

// Has no faction id parameter at all, unlike the other setters, and sends the requirement as an
// integer.
Ptr<TFServerOp> SetAllianceLeagueRequire(int leagueReq, MessageCallback callback)
{
    return Post("ic_syndicate/set_syndicate_league_req/", {{"league_req", leagueReq}}, std::move(callback));
}

Ptr<TFServerOp> SyndicatePurchaseLogo(const std::string& logoId, MessageCallback callback)
{
    return Post("ic_syndicate/purchase_logo/", {{"logo_id", logoId}}, std::move(callback));
}

// The two counts are sent independently and not compared here: a totalMember of 30 with a
// regularMember of 10 goes out as exactly those two numbers.
Ptr<TFServerOp> GetDummyFaction(const std::string& name, int totalMember, int regularMember, const std::string& recruitmentStatus,
    int createdDays, MessageCallback callback)
{
    return Post("ic_syndicate/create_dummy_faction/",
        {{"name", name}, {"total_member", totalMember}, {"regular_member", regularMember}, {"recruitment_status", recruitmentStatus},
            {"created_days", createdDays}},
        std::move(callback));
}

Ptr<TFServerOp> FakePlayerStatus(const std::string& status, MessageCallback callback)
{
    return Post("ic_syndicate/fake_player_status/", {{"status", status}}, std::move(callback));
}

Ptr<TFServerOp> AddRegularMenber(int totalMembers, MessageCallback callback)
{
    return Post("ic_syndicate/add_regular_members/", {{"total_members", totalMembers}}, std::move(callback));
}

// The spelling inregular is part of the path sent to the server, so correcting it on this side
// alone would address a different endpoint. The count goes under total_members, as it does in
// AddRegularMenber.
Ptr<TFServerOp> AddInregularMenber(int totalMembers, MessageCallback callback)
{
    return Post("ic_syndicate/add_inregular_members/", {{"total_members", totalMembers}}, std::move(callback));
}

}
