#pragma once
#include "engine/core/List.h"
#include "net/TFServerOp.h"

// Membership of a faction, its leaders and its settings.
namespace Multiplayer {
UnsentRequest GetPlayerAlliance(MessageCallback callback = nullptr);
UnsentRequest GetFactionData(const std::string& allianceId, MessageCallback callback = nullptr);
UnsentRequest GetOtherAlliances(const List<std::string>& allianceIds, MessageCallback callback = nullptr);
UnsentRequest DoesAllianceExist(const std::string& allianceId, MessageCallback callback = nullptr);
UnsentRequest GetOpenAlliances(MessageCallback callback = nullptr);
UnsentRequest GetOpenAlliancesByName(const std::string& name, MessageCallback callback = nullptr);
UnsentRequest GetAllAlliancesByName(const std::string& name, MessageCallback callback = nullptr);
UnsentRequest CreateAlliance(const std::string& tag, const std::string& name, const std::string& description, const std::string& headline,
    const std::string& symbol, const std::string& language, const std::string& recruitmentStatus, const std::string& color, int leagueReq,
    MessageCallback callback = nullptr);
UnsentRequest JoinAlliance(const std::string& allianceId, MessageCallback callback = nullptr);
UnsentRequest JoinHealthyFaction(MessageCallback callback = nullptr);
UnsentRequest ApplyToAlliance(const std::string& allianceId, const std::string& message, MessageCallback callback = nullptr);
UnsentRequest RevokeAllianceApplication(const std::string& allianceId, MessageCallback callback = nullptr);
UnsentRequest AcceptInviteToAlliance(const std::string& allianceId, MessageCallback callback = nullptr);
UnsentRequest DeclineInviteToAlliance(const std::string& allianceId, MessageCallback callback = nullptr);
UnsentRequest CheckPlayerStatus(MessageCallback callback = nullptr);
UnsentRequest CheckFactionStatus(const std::string& factionId, MessageCallback callback = nullptr);
UnsentRequest UpgradeAllianceToR12(MessageCallback callback = nullptr);
UnsentRequest UpdateLastOnline(MessageCallback callback = nullptr);
UnsentRequest InviteToAlliance(const std::string& allianceId, const std::string& targetUserId, MessageCallback callback = nullptr);
UnsentRequest RevokeAllianceInvite(const std::string& allianceId, const std::string& targetUserId, MessageCallback callback = nullptr);
UnsentRequest ApproveAllianceApplication(
    const std::string& allianceId, const std::string& targetUserId, MessageCallback callback = nullptr);
UnsentRequest RejectAllianceApplication(const std::string& allianceId, const std::string& targetUserId, MessageCallback callback = nullptr);
UnsentRequest KickAllianceMember(const std::string& allianceId, const std::string& targetUserId, MessageCallback callback = nullptr);
UnsentRequest PromoteAllianceMember(const std::string& allianceId, const std::string& targetUserId, int newRank,
    MessageCallback callback = nullptr, const std::string& newRole = {});
UnsentRequest PromoteAllianceMember_V2(
    const std::string& allianceId, const std::string& targetUserId, const std::string& newRole, MessageCallback callback = nullptr);
UnsentRequest DemoteAllianceMember(
    const std::string& allianceId, const std::string& targetUserId, int newRank, MessageCallback callback = nullptr);
UnsentRequest DemoteAllianceMember_V2(
    const std::string& allianceId, const std::string& targetUserId, const std::string& newRole, MessageCallback callback = nullptr);
UnsentRequest TransferLeadership(const std::string& allianceId, const std::string& newUserId, MessageCallback callback = nullptr);
UnsentRequest LeaveAlliance(const std::string& allianceId, MessageCallback callback = nullptr);
UnsentRequest LeaderLeaveAlliance(const std::string& allianceId, const std::string& newLeaderId, MessageCallback callback = nullptr);
UnsentRequest DisbandAlliance(const std::string& allianceId, MessageCallback callback = nullptr);
UnsentRequest BlockAlliance(const std::string& allianceId, MessageCallback callback = nullptr);
UnsentRequest UnblockAlliance(const std::string& allianceId, MessageCallback callback = nullptr);
UnsentRequest AllianceBlockUser(const std::string& allianceId, const std::string& targetUserId, MessageCallback callback = nullptr);
UnsentRequest AllianceUnblockUser(const std::string& allianceId, const std::string& targetUserId, MessageCallback callback = nullptr);
UnsentRequest SetAllianceDescription(const std::string& allianceId, const std::string& description, MessageCallback callback = nullptr);
UnsentRequest SetAllianceHeadline(const std::string& allianceId, const std::string& headline, MessageCallback callback = nullptr);
UnsentRequest SetAllianceSymbol(const std::string& allianceId, const std::string& symbol, MessageCallback callback = nullptr);
UnsentRequest SetAllianceColor(const std::string& allianceId, const std::string& color, MessageCallback callback = nullptr);
UnsentRequest BuyAllianceColor(const std::string& allianceId, const std::string& color, MessageCallback callback = nullptr);
UnsentRequest SetAllianceLanguage(const std::string& allianceId, const std::string& language, MessageCallback callback = nullptr);
UnsentRequest SetAllianceStatus(const std::string& allianceId, const std::string& recStatus, MessageCallback callback = nullptr);
UnsentRequest SetAllianceLeagueRequire(int leagueReq, MessageCallback callback = nullptr);
UnsentRequest SyndicatePurchaseLogo(const std::string& logoId, MessageCallback callback = nullptr);

// For developers
UnsentRequest GetDummyFaction(const std::string& name, int totalMember, int regularMember, const std::string& recruitmentStatus,
    int createdDays, MessageCallback callback = nullptr);
UnsentRequest FakePlayerStatus(const std::string& status, MessageCallback callback = nullptr);
UnsentRequest AddRegularMenber(int totalMembers, MessageCallback callback = nullptr);
UnsentRequest AddInregularMenber(int totalMembers, MessageCallback callback = nullptr);
}
