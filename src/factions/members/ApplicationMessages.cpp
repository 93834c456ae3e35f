// What the server says of applications and invitations to factions, and of those that are blocked.
#include "app/home/BadgingSystemManager_R48.h"
#include "core/ZQXLocalization.h"
#include "engine/core/Guard.h"
#include "engine/core/Json.h"
#include "engine/ui/Text.h"
#include "factions/FactionEvents.h"
#include "factions/FactionReports.h"
#include "factions/home/FactionBadgeType.h"
#include "factions/home/FactionManager_r47.h"
#include "factions/members/AllianceData.h"
#include "factions/members/AllianceManager.h"
#include "factions/members/AllianceMessages.h"
#include "factions/members/AllianceProcessResult.h"
#include "factions/members/AllianceUserData.h"
#include "factions/members/FactionRequests.h"
#include "net/ICMultiplayer.h"
#include "net/LarkspurErrorCode.h"
#include "net/RequestBuilder.h"
#include "ui/popups/Tell.h"
#include "ui/popups/ToastController.h"

using namespace AllianceMessages;
using Type = ICMPMessageType;

static constexpr const char* kToFaction = "larkspur://dat.Action.alliance";

static AllianceManager& Factions() { return *AllianceManager::Instance(); }
static AllianceData& Own() { return *Factions().PlayerAlliance; }

// Whether the player waits for a faction's answer.
static void SetWaiting(bool isWaiting)
{
    if (const Ref<FactionManager_r47>& home = FactionManager_r47::Instance()) home->SENDING_APPLY_TO_JOIN_ALLIANCE = isWaiting;
}

// ---- The player's own applications

static void ProcessAllianceApplicationSent(Type type, MessageCursor data)
{
    if (HasFailed(type)) return ICMultiplayerEvent::onProcessPlayerAlliance(GetfactionErrorCode(ICMultiplayer::CodeOf(type)));
    Factions().AddPendingApplication(Payload(data).Text(0));
    SetWaiting(true);
    ICMultiplayerEvent::onProcessPlayerAlliance(AllianceProcessResult::SuccessRequestJoin);
}

static void ProcessRevokeAllianceApplicationSent(Type type, MessageCursor data)
{
    if (!HasFailed(type)) Factions().RemovePendingApplication(Payload(data).Text(0));
}

// [faction, name]
static void ProcessApproveAllianceInviteReceived(Type type, MessageCursor data)
{
    if (HasFailed(type)) return;
    const Payload values(data);
    const std::string faction = values.Text(0), name = values.Text(1);
    Factions().RemovePendingApplication(faction);
    for (const std::string& other : List<std::string>(Factions().GetPendingApplications()))
        Multiplayer::RevokeAllianceApplication(other)->Execute();
    ToastController::ShowActionableToast(
        ZQXLocalization::FillTag("!!FACTION_JOIN_REQUEST_ACCEPTED", "<faction_name>", Text::Literal(name)), kToFaction);
    Factions().JoinAlliance(faction);
    LKAnalyticsManager::TrackAllianceDataV2("Join");
    const auto tell = [faction, name](bool, const Value&) { ICMultiplayerEvent::onProcessAllianceJoinRequestAccepted(faction, name); };
    Multiplayer::ExecuteWithBlocking(Multiplayer::GetPlayerAlliance(tell)->AlsoIfLost());
    SetWaiting(true); // until the player has seen it: the news that follow upon his faction's record light the dot by this mark
    if (const Ref<BadgingSystemManager_R48>& badges = BadgingSystemManager_R48::Instance()) {
        badges->SetBadgeState(BadgeGroup::Faction, NameOf(FactionBadgeType::FactionRequestAccepted), true);
        badges->FactionBottomBadgeChildChanged();
    }
}

// [_, _, name, _, the applications that are still open]
static void ProcessRejectAllianceInviteReceived(Type, MessageCursor data)
{
    const Payload values(data);
    Factions().SetPendingApplications(values.Texts(4));
    if (Factions().GetPendingApplications().empty()) SetWaiting(false);
    ToastController::ShowInformationalToast(
        ZQXLocalization::FillTag("!!FACTION_JOIN_REQUEST_REJECTED", "<faction_name>", Text::Literal(values.Text(2))));
}

// ---- Players who want to join the player's faction

// [faction, player]
static void ProcessAllianceApplicationReceived(Type, MessageCursor data)
{
    const Payload values(data);
    if (!IsOwn(values.Text(0))) return;
    if (!Own().PendingJoinUserIds.Contains(values.Text(1))) Own().PendingJoinUserIds.Add(values.Text(1));
    ICMultiplayerEvent::onProcessAllianceApplicationReceived(values.Text(1));
}

static void ProcessAllianceApplicants(Type, MessageCursor data)
{
    const Value players = Json::Parse(Payload(data).Text(0));
    for (const Value& player : players.List())
        Guarded("an applicant", [&] { Factions().AddAllianceUserData(AllianceUserData::LoadFromDict(player)); });
    ToastController::ShowActionableToast(ZQXLocalization::Get("!!FACTION_JOIN_REQUEST_RECEIVED"), kToFaction);
}

static void ProcessRevokeAllianceApplicationReceived(Type, MessageCursor data)
{
    const Payload values(data);
    if (IsOwn(values.Text(0))) Own().PendingJoinUserIds.Remove(values.Text(1));
    SetWaiting(false);
}

static void ProcessApproveAllianceInviteSent(Type type, MessageCursor data)
{
    if (ICMultiplayer::CodeOf(type) == int(LarkspurErrorCode::SYNDICATEFULL))
        Tell("!!ALLIANCE_JOIN_FULL_TITLE", "!!ALLIANCE_JOIN_FULL_BODY");
    if (HasFailed(type)) return;
    const Payload values(data);
    Own().PendingJoinUserIds.Remove(values.Text(1));
    ICMultiplayerEvent::onProcessApproveAllianceInviteSent(values.Text(0), values.Text(1));
}

// [faction, _, player]
static void ProcessRejectAllianceInviteSent(Type type, MessageCursor data)
{
    const Payload values(data);
    if (HasFailed(type) || !IsOwn(values.Text(0))) return;
    Own().PendingJoinUserIds.Remove(values.Text(2));
    ICMultiplayerEvent::onProcessRejectAllianceInviteSent(values.Text(2));
}

// ---- Invitations

static void ProcessAcceptAllianceInvite(Type type, MessageCursor data)
{
    if (HasFailed(type)) return;
    const std::string faction = Payload(data).Text(0);
    Factions().PendingInviteAllianceIds.Remove(faction);
    Factions().JoinAlliance(faction);
}

// The invitation is gone for the player, or for somebody whom his faction has invited.
static void ForgetInvitation(Type type, MessageCursor data)
{
    const bool isPush = type == Type::REVOKE_INVITE_TO_ALLIANCE_RECEIVED;
    if (isPush || !HasFailed(type)) Factions().PendingInviteAllianceIds.Remove(Payload(data).Text(0));
}
static void ForgetInvited(Type type, MessageCursor data)
{
    const Payload values(data);
    if (!HasFailed(type) && IsOwn(values.Text(0))) Own().InvitedUserIds.Remove(values.Text(1));
}

// ---- Blocks

// [faction]: the player wants to hear nothing of it. [faction, _, player]: the faction wants to hear nothing of him.
static List<std::string>* BlockedBy(const Payload& values)
{
    if (values.size() < 3) return &Factions().BlockedAllianceIds;
    return IsOwn(values.Text(0)) ? &Own().BlockedUserIds : nullptr;
}
static void ProcessBlockAlliance(Type, MessageCursor data)
{
    const Payload values(data);
    if (List<std::string>* blocked = BlockedBy(values)) blocked->Add(values.Text(values.size() < 3 ? 0 : 2));
}
static void ProcessUnblockAlliance(Type, MessageCursor data)
{
    const Payload values(data);
    if (List<std::string>* blocked = BlockedBy(values)) blocked->Remove(values.Text(values.size() < 3 ? 0 : 2));
}

static const bool s_added = ICMultiplayer::AddFeature([](ICMultiplayer& hub) {
    hub.On(Type::APPLY_TO_ALLIANCE_SENT, ProcessAllianceApplicationSent);
    hub.On(Type::APPLY_TO_ALLIANCE_RECEIVED, ProcessAllianceApplicationReceived);
    hub.On(Type::REVOKE_APPLICATION_TO_ALLIANCE_SENT, ProcessRevokeAllianceApplicationSent);
    hub.On(Type::REVOKE_APPLICATION_TO_ALLIANCE_RECEIVED, ProcessRevokeAllianceApplicationReceived);
    hub.On(Type::APPROVE_INVITE_TO_ALLIANCE_SENT, ProcessApproveAllianceInviteSent);
    hub.On(Type::APPROVE_INVITE_TO_ALLIANCE_RECEIVED, ProcessApproveAllianceInviteReceived);
    hub.On(Type::REJECT_INVITE_TO_ALLIANCE_SENT, ProcessRejectAllianceInviteSent);
    hub.On(Type::REJECT_INVITE_TO_ALLIANCE_RECEIVED, ProcessRejectAllianceInviteReceived);
    hub.On(Type::APPLICANT_USER_DATA, ProcessAllianceApplicants);
    hub.On(Type::INVITE_TO_ALLIANCE_SENT, ICMultiplayer::ReportRefusal);
    hub.On(Type::INVITE_TO_ALLIANCE_RECEIVED, ICMultiplayer::ReportRefusal);
    hub.On(Type::ACCEPT_INVITE_TO_ALLIANCE, ProcessAcceptAllianceInvite);
    hub.On(Type::DECLINE_INVITE_TO_ALLIANCE_SENT, ForgetInvitation);
    hub.On(Type::REVOKE_INVITE_TO_ALLIANCE_RECEIVED, ForgetInvitation);
    hub.On(Type::DECLINE_INVITE_TO_ALLIANCE_RECEIVED, ForgetInvited);
    hub.On(Type::REVOKE_INVITE_TO_ALLIANCE_SENT, ForgetInvited);
    hub.On(Type::BLOCK_ALLIANCE, ProcessBlockAlliance);
    hub.On(Type::BLOCK_ALLIANCE_USER, ProcessBlockAlliance);
    hub.On(Type::UNBLOCK_ALLIANCE, ProcessUnblockAlliance);
    hub.On(Type::UNBLOCK_ALLIANCE_USER, ProcessUnblockAlliance);
});
