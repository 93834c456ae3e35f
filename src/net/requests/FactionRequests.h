/*
 * Declares the faction calls offered to the rest of the program, each returning the TFServerOp of
 * one request. Every callback defaults to nullptr, so a caller can pass a handler or leave it out
 * and rely on the message named in the "answered by" notes. Membership is reached along two paths:
 * a player applies and the faction approves or rejects, or the faction invites and the player
 * accepts or declines. Calls aimed at a member take the faction id first and the user id second;
 * both are strings, so swapping them still compiles.
 */
#pragma once
#include "engine/core/List.h"
#include "net/TFServerOp.h"

// Membership of a faction, its leaders and its settings.
namespace Multiplayer {
Ptr<TFServerOp> GetPlayerAlliance(MessageCallback callback = nullptr);                             // answered by GET_PLAYER_ALLIANCE
Ptr<TFServerOp> GetFactionData(const std::string& allianceId, MessageCallback callback = nullptr); // answered by GET_ALLIANCE
// Fetches several factions with one request, which spares the caller a GetFactionData call per id.
Ptr<TFServerOp> GetOtherAlliances(const List<std::string>& allianceIds, MessageCallback callback = nullptr);
Ptr<TFServerOp> DoesAllianceExist(const std::string& allianceId, MessageCallback callback = nullptr);
Ptr<TFServerOp> GetOpenAlliances(MessageCallback callback = nullptr); // answered by GET_OPEN_ALLIANCES
// Searches open factions only; GetAllAlliancesByName takes the same arguments without that limit.
Ptr<TFServerOp> GetOpenAlliancesByName(const std::string& name, MessageCallback callback = nullptr);
// answered by GET_OPEN_ALLIANCES_BY_NAME
Ptr<TFServerOp> GetAllAlliancesByName(const std::string& name, MessageCallback callback = nullptr);
// answered by ALLIANCE_CREATED
Ptr<TFServerOp> CreateAlliance(const std::string& tag, const std::string& name, const std::string& description, const std::string& headline,
    const std::string& symbol, const std::string& language, const std::string& recruitmentStatus, const std::string& color, int leagueReq,
    MessageCallback callback = nullptr);
// The implementation raises LRGlobals::JOINING_ALLIANCE before posting, so calling this has an
// effect even before an answer arrives.
Ptr<TFServerOp> JoinAlliance(const std::string& allianceId, MessageCallback callback = nullptr); // answered by JOIN_ALLIANCE
// For a player with no particular faction in mind: there is no id to pass, and JOINING_ALLIANCE
// isn't raised.
Ptr<TFServerOp> JoinHealthyFaction(MessageCallback callback = nullptr);
// answered by APPLY_TO_ALLIANCE_SENT
Ptr<TFServerOp> ApplyToAlliance(const std::string& allianceId, const std::string& message, MessageCallback callback = nullptr);
// Undoes the player's own ApplyToAlliance. RevokeAllianceInvite is the opposite case, where the
// faction takes back an invitation.
Ptr<TFServerOp> RevokeAllianceApplication(const std::string& allianceId, MessageCallback callback = nullptr);
Ptr<TFServerOp> AcceptInviteToAlliance(const std::string& allianceId, MessageCallback callback = nullptr);
Ptr<TFServerOp> DeclineInviteToAlliance(const std::string& allianceId, MessageCallback callback = nullptr);
Ptr<TFServerOp> CheckPlayerStatus(MessageCallback callback = nullptr);
Ptr<TFServerOp> CheckFactionStatus(const std::string& factionId, MessageCallback callback = nullptr);
// Takes no id, so the caller can't choose which faction is upgraded.
Ptr<TFServerOp> UpgradeAllianceToR12(MessageCallback callback = nullptr); // answered by UPDATE_ALLIANCE_DATA
Ptr<TFServerOp> UpdateLastOnline(MessageCallback callback = nullptr);
// The invited player responds with AcceptInviteToAlliance or DeclineInviteToAlliance, which take
// the faction id instead of a user id.
Ptr<TFServerOp> InviteToAlliance(const std::string& allianceId, const std::string& targetUserId, MessageCallback callback = nullptr);
Ptr<TFServerOp> RevokeAllianceInvite(const std::string& allianceId, const std::string& targetUserId, MessageCallback callback = nullptr);
// answered by APPROVE_INVITE_TO_ALLIANCE_SENT
Ptr<TFServerOp> ApproveAllianceApplication(
    const std::string& allianceId, const std::string& targetUserId, MessageCallback callback = nullptr);
// answered by REJECT_INVITE_TO_ALLIANCE_SENT
Ptr<TFServerOp> RejectAllianceApplication(
    const std::string& allianceId, const std::string& targetUserId, MessageCallback callback = nullptr);
// answered by KICK_ALLIANCE_MEMBER
Ptr<TFServerOp> KickAllianceMember(const std::string& allianceId, const std::string& targetUserId, MessageCallback callback = nullptr);
// newRole comes after the callback, so a caller who sets it must also write the callback, if only
// as nullptr. The implementation sends newRank and leaves newRole out of the request.
Ptr<TFServerOp> PromoteAllianceMember(const std::string& allianceId, const std::string& targetUserId, int newRank,
    MessageCallback callback = nullptr, const std::string& newRole = {});
// Takes the role as a string where PromoteAllianceMember takes an integer rank. The separate name
// makes the choice of endpoint visible at the call.
Ptr<TFServerOp> PromoteAllianceMember_V2(
    const std::string& allianceId, const std::string& targetUserId, const std::string& newRole, MessageCallback callback = nullptr);
Ptr<TFServerOp> DemoteAllianceMember(
    const std::string& allianceId, const std::string& targetUserId, int newRank, MessageCallback callback = nullptr);
// Pairs with PromoteAllianceMember_V2: both use the r12 endpoints and a text role.
Ptr<TFServerOp> DemoteAllianceMember_V2(
    const std::string& allianceId, const std::string& targetUserId, const std::string& newRole, MessageCallback callback = nullptr);
// answered by TRANSFER_LEADERSHIP
Ptr<TFServerOp> TransferLeadership(const std::string& allianceId, const std::string& newUserId, MessageCallback callback = nullptr);
// For a member who leaves without naming a successor; a leader who hands over on the way out uses
// LeaderLeaveAlliance.
Ptr<TFServerOp> LeaveAlliance(const std::string& allianceId, MessageCallback callback = nullptr);
// Only newLeaderId reaches the server. Both parameters are strings, so a swapped pair would name
// the faction id as the new leader.
Ptr<TFServerOp> LeaderLeaveAlliance(const std::string& allianceId, const std::string& newLeaderId, MessageCallback callback = nullptr);
// Sends its id under the same gate condition as LeaveAlliance.
Ptr<TFServerOp> DisbandAlliance(const std::string& allianceId, MessageCallback callback = nullptr);
Ptr<TFServerOp> BlockAlliance(const std::string& allianceId, MessageCallback callback = nullptr);
Ptr<TFServerOp> UnblockAlliance(const std::string& allianceId, MessageCallback callback = nullptr);
// Acts on a single user, while BlockAlliance acts on a faction.
Ptr<TFServerOp> AllianceBlockUser(const std::string& allianceId, const std::string& targetUserId, MessageCallback callback = nullptr);
Ptr<TFServerOp> AllianceUnblockUser(const std::string& allianceId, const std::string& targetUserId, MessageCallback callback = nullptr);
// answered by UPDATE_ALLIANCE_DATA
Ptr<TFServerOp> SetAllianceDescription(const std::string& allianceId, const std::string& description, MessageCallback callback = nullptr);
// Like the other setters that take a faction id first, this sends just the new value; the id
// doesn't go into the request.
Ptr<TFServerOp> SetAllianceHeadline(const std::string& allianceId, const std::string& headline, MessageCallback callback = nullptr);
Ptr<TFServerOp> SetAllianceSymbol(const std::string& allianceId, const std::string& symbol, MessageCallback callback = nullptr);
Ptr<TFServerOp> SetAllianceColor(const std::string& allianceId, const std::string& color, MessageCallback callback = nullptr);
// Separate from SetAllianceColor, which sends the same value to a different endpoint.
Ptr<TFServerOp> BuyAllianceColor(const std::string& allianceId, const std::string& color, MessageCallback callback = nullptr);
Ptr<TFServerOp> SetAllianceLanguage(const std::string& allianceId, const std::string& language, MessageCallback callback = nullptr);
// answered by UPDATE_ALLIANCE_DATA
Ptr<TFServerOp> SetAllianceStatus(const std::string& allianceId, const std::string& recStatus, MessageCallback callback = nullptr);
// The only setter here without a faction id, so the integer comes first.
Ptr<TFServerOp> SetAllianceLeagueRequire(int leagueReq, MessageCallback callback = nullptr);
Ptr<TFServerOp> SyndicatePurchaseLogo(const std::string& logoId, MessageCallback callback = nullptr); // answered by SYNDICATE_PURCHASE_LOGO

// For developers
Ptr<TFServerOp> GetDummyFaction(const std::string& name, int totalMember, int regularMember, const std::string& recruitmentStatus,
    int createdDays, MessageCallback callback = nullptr);
// The status is free text and isn't checked against a list of known values before it is sent.
Ptr<TFServerOp> FakePlayerStatus(const std::string& status, MessageCallback callback = nullptr);
Ptr<TFServerOp> AddRegularMenber(int totalMembers, MessageCallback callback = nullptr);
Ptr<TFServerOp> AddInregularMenber(int totalMembers, MessageCallback callback = nullptr);
}
