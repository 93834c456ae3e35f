#include "factions/members/FactionRequests.h"

#include "battle/rules/LRGlobals.h"
#include "factions/members/AllianceManager.h"
#include "net/ICMPMessageType.h"
#include "net/RequestBuilder.h"
#include "ui/stack/UIManager.h"

// The server may have acted all the same: how the player's faction stands now is asked for at once.
static void AskForFaction(bool wasSent)
{
    if (wasSent && AllianceManager::HasInstance()) AllianceManager::Instance()->ForceUpdate = true;
}

// A request after which the player's faction, or his place in it, is another one. Who waits for a lost answer can ask for it again.
static Ptr<TFServerOp> Change(
    std::string_view path, const Multiplayer::PayloadFields& fields, MessageCallback callback, ICMPMessageType answer = {})
{
    const bool isWaitedFor = answer != ICMPMessageType{};
    return Multiplayer::Post(path, fields, std::move(callback), {.isPurchase = isWaitedFor, .answer = answer})->IfLost(&AskForFaction);
}

namespace Multiplayer {

UnsentRequest GetPlayerAlliance(MessageCallback callback)
{
    AllianceManager::Instance()->SentGetPlayerFaction = true;
    return Post("ic_syndicate/get_player_syndicate/", {}, std::move(callback), {.answer = ICMPMessageType::GET_PLAYER_ALLIANCE});
}

UnsentRequest GetFactionData(const std::string& allianceId, MessageCallback callback)
{
    return Post(
        "ic_syndicate/get_syndicate/", {{"syndicate_id", allianceId}}, std::move(callback), {.answer = ICMPMessageType::GET_ALLIANCE});
}

UnsentRequest GetOtherAlliances(const List<std::string>& allianceIds, MessageCallback callback)
{
    return Post("ic_syndicate/get_other_syndicates/", {{"syndicate_ids", JsonText(allianceIds)}}, std::move(callback));
}

UnsentRequest DoesAllianceExist(const std::string& allianceId, MessageCallback callback)
{
    return Post("ic_syndicate/does_syndicate_exist/", {{"syndicate_id", allianceId}}, std::move(callback));
}

UnsentRequest GetOpenAlliances(MessageCallback callback)
{
    return Post("ic_syndicate/get_open_syndicates/", {}, std::move(callback), {.answer = ICMPMessageType::GET_OPEN_ALLIANCES});
}

UnsentRequest GetOpenAlliancesByName(const std::string& name, MessageCallback callback)
{
    return Post("ic_syndicate/get_open_syndicates_by_name/", {{"syndicate_name", name}}, std::move(callback));
}

UnsentRequest GetAllAlliancesByName(const std::string& name, MessageCallback callback)
{
    return Post("ic_syndicate/get_all_syndicates_by_name/", {{"syndicate_name", name}}, std::move(callback),
        {.answer = ICMPMessageType::GET_OPEN_ALLIANCES_BY_NAME});
}

UnsentRequest CreateAlliance(const std::string& tag, const std::string& name, const std::string& description, const std::string& headline,
    const std::string& symbol, const std::string& language, const std::string& recruitmentStatus, const std::string& color, int leagueReq,
    MessageCallback callback)
{
    LRGlobals::CREATING_ALLIANCE = true;
    return Post("ic_syndicate/create_syndicate/",
        {{"tag", tag}, {"name", name}, {"description", description}, {"headline", headline}, {"symbol", symbol}, {"language", language},
            {"league_req", leagueReq}, {"recruitment_status", recruitmentStatus}, {"color", color}},
        std::move(callback), {.isPurchase = true, .answer = ICMPMessageType::ALLIANCE_CREATED})
        ->IfLost([](bool) { LRGlobals::CREATING_ALLIANCE = false; });
}

UnsentRequest JoinAlliance(const std::string& allianceId, MessageCallback callback)
{
    LRGlobals::JOINING_ALLIANCE = true;
    return Change("ic_syndicate/join_syndicate/", {{"syndicate_id", allianceId}}, std::move(callback), ICMPMessageType::JOIN_ALLIANCE)
        ->IfLost([](bool) { LRGlobals::JOINING_ALLIANCE = false; });
}

UnsentRequest JoinHealthyFaction(MessageCallback callback) { return Change("ic_syndicate/join_healthy_faction/", {}, std::move(callback)); }

UnsentRequest ApplyToAlliance(const std::string& allianceId, const std::string& message, MessageCallback callback)
{
    return Post("ic_syndicate/apply_to_syndicate/", {{"syndicate_id", allianceId}, {"message", message}}, std::move(callback),
        {.isPurchase = true, .answer = ICMPMessageType::APPLY_TO_ALLIANCE_SENT});
}

UnsentRequest RevokeAllianceApplication(const std::string& allianceId, MessageCallback callback)
{
    return Post("ic_syndicate/revoke_application/", {{"syndicate_id", allianceId}}, std::move(callback));
}

UnsentRequest AcceptInviteToAlliance(const std::string& allianceId, MessageCallback callback)
{
    return Post("ic_syndicate/accept_invite/", {{"syndicate_id", allianceId}}, std::move(callback));
}

UnsentRequest DeclineInviteToAlliance(const std::string& allianceId, MessageCallback callback)
{
    return Post("ic_syndicate/decline_invite/", {{"syndicate_id", allianceId}}, std::move(callback));
}

UnsentRequest CheckPlayerStatus(MessageCallback callback) { return Post("ic_syndicate/check_player_status/", {}, std::move(callback)); }

UnsentRequest CheckFactionStatus(const std::string& factionId, MessageCallback callback)
{
    return Post("ic_syndicate/check_faction_status/", {{"faction_id", factionId}}, std::move(callback));
}

UnsentRequest UpgradeAllianceToR12(MessageCallback callback)
{
    return Post("ic_syndicate/migrate_syndicate_to_r12/", {}, std::move(callback), {.answer = ICMPMessageType::UPDATE_ALLIANCE_DATA});
}

UnsentRequest UpdateLastOnline(MessageCallback callback) { return Post("ic_syndicate/update_last_online/", {}, std::move(callback)); }

UnsentRequest InviteToAlliance(const std::string&, const std::string& targetUserId, MessageCallback callback)
{
    return Post("ic_syndicate/invite_to_syndicate/", {{"target_user_id", targetUserId}}, std::move(callback));
}

UnsentRequest RevokeAllianceInvite(const std::string&, const std::string& targetUserId, MessageCallback callback)
{
    return Post("ic_syndicate/revoke_invite/", {{"target_user_id", targetUserId}}, std::move(callback));
}

UnsentRequest ApproveAllianceApplication(const std::string&, const std::string& targetUserId, MessageCallback callback)
{
    return Change("ic_syndicate/approve_application/", {{"target_user_id", targetUserId}}, std::move(callback),
        ICMPMessageType::APPROVE_INVITE_TO_ALLIANCE_SENT);
}

UnsentRequest RejectAllianceApplication(const std::string&, const std::string& targetUserId, MessageCallback callback)
{
    return Change("ic_syndicate/reject_application/", {{"target_user_id", targetUserId}}, std::move(callback),
        ICMPMessageType::REJECT_INVITE_TO_ALLIANCE_SENT);
}

UnsentRequest KickAllianceMember(const std::string&, const std::string& targetUserId, MessageCallback callback)
{
    return Change(
        "ic_syndicate/kick_member/", {{"target_user_id", targetUserId}}, std::move(callback), ICMPMessageType::KICK_ALLIANCE_MEMBER);
}

UnsentRequest PromoteAllianceMember(
    const std::string&, const std::string& targetUserId, int newRank, MessageCallback callback, const std::string&)
{
    return Change("ic_syndicate/promote_syndicate_member/", {{"target_user_id", targetUserId}, {"new_rank", newRank}}, std::move(callback));
}

UnsentRequest PromoteAllianceMember_V2(
    const std::string&, const std::string& targetUserId, const std::string& newRole, MessageCallback callback)
{
    return Change(
        "ic_syndicate/r12/promote_syndicate_member/", {{"target_user_id", targetUserId}, {"new_rank", newRole}}, std::move(callback));
}

UnsentRequest DemoteAllianceMember(const std::string&, const std::string& targetUserId, int newRank, MessageCallback callback)
{
    return Change("ic_syndicate/demote_syndicate_member/", {{"target_user_id", targetUserId}, {"new_rank", newRank}}, std::move(callback));
}

UnsentRequest DemoteAllianceMember_V2(
    const std::string&, const std::string& targetUserId, const std::string& newRole, MessageCallback callback)
{
    return Change(
        "ic_syndicate/r12/demote_syndicate_member/", {{"target_user_id", targetUserId}, {"new_rank", newRole}}, std::move(callback));
}

UnsentRequest TransferLeadership(const std::string&, const std::string& newUserId, MessageCallback callback)
{
    return Change(
        "ic_syndicate/transfer_leadership/", {{"new_user_id", newUserId}}, std::move(callback), ICMPMessageType::TRANSFER_LEADERSHIP);
}

UnsentRequest LeaveAlliance(const std::string& allianceId, MessageCallback callback)
{
    return Change("ic_syndicate/leave_syndicate/", {{"syndicate_id", allianceId, !UIManager::IsGateActive("gate_faction_security")}},
        std::move(callback), ICMPMessageType::LEAVE_ALLIANCE);
}

UnsentRequest LeaderLeaveAlliance(const std::string&, const std::string& newLeaderId, MessageCallback callback)
{
    return Change("ic_syndicate/leave_syndicate/", {{"new_leader", newLeaderId}}, std::move(callback), ICMPMessageType::LEAVE_ALLIANCE);
}

UnsentRequest DisbandAlliance(const std::string& allianceId, MessageCallback callback)
{
    return Change("ic_syndicate/disband_syndicate/", {{"syndicate_id", allianceId, !UIManager::IsGateActive("gate_faction_security")}},
        std::move(callback));
}

UnsentRequest BlockAlliance(const std::string& allianceId, MessageCallback callback)
{
    return Post("ic_syndicate/block_syndicate/", {{"syndicate_id", allianceId}}, std::move(callback));
}

UnsentRequest UnblockAlliance(const std::string& allianceId, MessageCallback callback)
{
    return Post("ic_syndicate/unblock_syndicate/", {{"syndicate_id", allianceId}}, std::move(callback));
}

UnsentRequest AllianceBlockUser(const std::string&, const std::string& targetUserId, MessageCallback callback)
{
    return Post("ic_syndicate/block_user/", {{"target_user_id", targetUserId}}, std::move(callback));
}

UnsentRequest AllianceUnblockUser(const std::string&, const std::string& targetUserId, MessageCallback callback)
{
    return Post("ic_syndicate/unblock_user/", {{"target_user_id", targetUserId}}, std::move(callback));
}

UnsentRequest SetAllianceDescription(const std::string&, const std::string& description, MessageCallback callback)
{
    return Change("ic_syndicate/set_syndicate_description/", {{"description", description}}, std::move(callback),
        ICMPMessageType::UPDATE_ALLIANCE_DATA);
}

UnsentRequest SetAllianceHeadline(const std::string&, const std::string& headline, MessageCallback callback)
{
    return Change(
        "ic_syndicate/set_syndicate_headline/", {{"headline", headline}}, std::move(callback), ICMPMessageType::UPDATE_ALLIANCE_DATA);
}

UnsentRequest SetAllianceSymbol(const std::string&, const std::string& symbol, MessageCallback callback)
{
    return Change("ic_syndicate/set_syndicate_symbol/", {{"symbol", symbol}}, std::move(callback), ICMPMessageType::UPDATE_ALLIANCE_DATA);
}

UnsentRequest SetAllianceColor(const std::string&, const std::string& color, MessageCallback callback)
{
    return Change("ic_syndicate/set_syndicate_color/", {{"color", color}}, std::move(callback));
}

UnsentRequest BuyAllianceColor(const std::string&, const std::string& color, MessageCallback callback)
{
    return Post("ic_syndicate/buy_syndicate_color/", {{"color", color}}, std::move(callback));
}

UnsentRequest SetAllianceLanguage(const std::string&, const std::string& language, MessageCallback callback)
{
    return Change("ic_syndicate/set_syndicate_language/", {{"language", language}}, std::move(callback));
}

UnsentRequest SetAllianceStatus(const std::string&, const std::string& recStatus, MessageCallback callback)
{
    return Change("ic_syndicate/set_syndicate_recruitment_status/", {{"status", recStatus}}, std::move(callback),
        ICMPMessageType::UPDATE_ALLIANCE_DATA);
}

UnsentRequest SetAllianceLeagueRequire(int leagueReq, MessageCallback callback)
{
    return Change(
        "ic_syndicate/set_syndicate_league_req/", {{"league_req", leagueReq}}, std::move(callback), ICMPMessageType::UPDATE_ALLIANCE_DATA);
}

UnsentRequest SyndicatePurchaseLogo(const std::string& logoId, MessageCallback callback)
{
    return Post("ic_syndicate/purchase_logo/", {{"logo_id", logoId}}, std::move(callback),
        {.isPurchase = true, .answer = ICMPMessageType::SYNDICATE_PURCHASE_LOGO});
}

UnsentRequest GetDummyFaction(const std::string& name, int totalMember, int regularMember, const std::string& recruitmentStatus,
    int createdDays, MessageCallback callback)
{
    return Post("ic_syndicate/create_dummy_faction/",
        {{"name", name}, {"total_member", totalMember}, {"regular_member", regularMember}, {"recruitment_status", recruitmentStatus},
            {"created_days", createdDays}},
        std::move(callback));
}

UnsentRequest FakePlayerStatus(const std::string& status, MessageCallback callback)
{
    return Post("ic_syndicate/fake_player_status/", {{"status", status}}, std::move(callback));
}

UnsentRequest AddRegularMenber(int totalMembers, MessageCallback callback)
{
    return Post("ic_syndicate/add_regular_members/", {{"total_members", totalMembers}}, std::move(callback));
}

UnsentRequest AddInregularMenber(int totalMembers, MessageCallback callback)
{
    return Post("ic_syndicate/add_inregular_members/", {{"total_members", totalMembers}}, std::move(callback));
}

}
