#include "factions/members/FactionPlayerProfileController.h"

#include "app/profile/LKPlayerData.h"
#include "app/profile/PlayerInfoScript.h"
#include "campaign/CampaignEvents.h"
#include "campaign/CampaignRequests.h"
#include "core/OptionalFields.h"
#include "data/GameConstants.h"
#include "data/MiscParams.h"
#include "factions/FactionEvents.h"
#include "factions/home/FactionLifeRequests.h"
#include "factions/home/FactionManager_r47.h"
#include "factions/members/AllianceData.h"
#include "factions/members/AllianceManager.h"
#include "factions/members/AllianceUserData.h"
#include "factions/members/FactionPermissionData.h"
#include "factions/members/FactionRequests.h"
#include "factions/members/PlayerCard.h"
#include "net/RequestBuilder.h"
#include "social/ChatChannel.h"
#include "social/ChatChannelManager.h"
#include "ui/popups/Tell.h"
#include "ui/popups/WebPage.h"
#include "ui/stack/UIManager.h"
#include "ui/TemplateParts.h"

DESCRIBE(FactionPlayerProfileController)
{
    TEMPLATE("Prefabs/frontEnd_player_profile");
    FIELDS(card)
    OPTIONAL_FIELDS(officerBar, kickButton, demoteButton, promoteButton, acceptButton, rejectButton, activityButton, webPortalButton)
    BUTTONS(OnBackClicked, OnClickPromote, OnClickDemote, OnClickKick, OnClickAccept, OnClickReject, OnClickActivity, OnClickWebPortal)
}

void FactionPlayerProfileController::OpenPlayerProfile(
    const std::string& userId, const Ptr<AllianceData>& faction, bool requested, Callback<> failed)
{
    const Ptr<AllianceUserData> member = AllianceManager::Instance()->GetAllianceUserData(userId);
    if (!member && failed) return failed();
    UIManager::Instance()->QueuePush("frontEnd_player_profile",
        New<ScreenInfo>(ScreenInfo{{"user_data", member}, {"alliance_data", faction}, {"join_requested", requested}, {"userId", userId}}));
}

void FactionPlayerProfileController::TellThatHeIsGone() { Toast("!!INVASION_VIEW_PLAYER_PROFILE_ERROR"); }

Routine FactionPlayerProfileController::PushRoutine(Ptr<ScreenInfo> info)
{
    userData = info->TryGet<Ptr<AllianceUserData>>("user_data");
    allianceData = info->TryGet<Ptr<AllianceData>>("alliance_data");
    invited = info->TryGet<bool>("join_requested");
    userId = info->TryGet<std::string>("userId");
    Follow();
    Load();
    co_await UIScreen::PushRoutine(info);
}

void FactionPlayerProfileController::OnProfileTabOpen(
    const Ptr<AllianceUserData>& member, const Ptr<AllianceData>& faction, bool isInvited, const std::string& id)
{
    userData = member;
    allianceData = faction;
    invited = isInvited;
    userId = id;
    Follow();
    Load();
}
void FactionPlayerProfileController::Disable()
{
    Unfollow();
    GetObject().SetActive(false);
}

// ---- What happens meanwhile

void FactionPlayerProfileController::Follow()
{
    Unfollow();
    ICMultiplayerEvent::onProcessRemoveAllianceMember += Bind(this, &FactionPlayerProfileController::OnMemberRemoved);
    ICMultiplayerEvent::onParsePVEProgressDone += Bind(this, &FactionPlayerProfileController::OnRoadCounted);
    if (const Ref<ChatChannelManager>& channels = ChatChannelManager::Instance())
        channels->GetChannel(ChatChannelType::FACTION)->OnMessageAdd += Bind(this, &FactionPlayerProfileController::OnMessageAdd);
}
void FactionPlayerProfileController::Unfollow()
{
    ICMultiplayerEvent::onProcessRemoveAllianceMember -= Bind(this, &FactionPlayerProfileController::OnMemberRemoved);
    ICMultiplayerEvent::onParsePVEProgressDone -= Bind(this, &FactionPlayerProfileController::OnRoadCounted);
    if (const Ref<ChatChannelManager>& channels = ChatChannelManager::Instance())
        channels->GetChannel(ChatChannelType::FACTION)->OnMessageAdd -= Bind(this, &FactionPlayerProfileController::OnMessageAdd);
}

void FactionPlayerProfileController::OnMemberRemoved(const std::string&, const std::string& playerId, bool)
{
    if (playerId == userId && !myself) CloseScreen();
}
void FactionPlayerProfileController::OnMessageAdd(const Ptr<ChatEntryInfo>& entry, int)
{
    if (entry->Type == ChatEntryInfo::EType::RequestRevoked && entry->UDID == userId && !myself) CloseScreen();
}
void FactionPlayerProfileController::OnRoadCounted()
{
    if (myself) card->ShowRoadStars();
}

// ---- What the card shows

void FactionPlayerProfileController::Load()
{
    myself = userId == PlayerInfoScript::Player().ID;
    Populate();
    if (myself) return Multiplayer::ExecuteWithBlocking(Multiplayer::GetPVEProgress()->AlsoIfLost());
    if (!userData || !userData->FavoriteSSList[0].SSID.empty()) return;
    Multiplayer::ExecuteWithBlocking(
        Multiplayer::GetPlayerAlliance(Bind(this, [](FactionPlayerProfileController& self, bool, const Value&) {
            if (const Ptr<AllianceUserData> fresh = AllianceManager::Instance()->GetAllianceUserData(self.userId)) self.userData = fresh;
            self.Populate();
        }))->AlsoIfLost());
}

void FactionPlayerProfileController::Populate()
{
    if (myself) card->ShowOwn(userData);
    else card->Show(userData);
    Switch(activityButton, userData || myself);
    Switch(webPortalButton, MiscParams::Instance().EnableWebPortalPlayerProfiles);
    ShowOfficerBar();
}

void FactionPlayerProfileController::ShowOfficerBar()
{
    const AllianceManager& factions = *AllianceManager::Instance();
    const bool isOwnFaction = userData && allianceData && factions.IsInFaction() && allianceData->ID == factions.PlayerAlliance->ID;
    const Ptr<FactionPermissionData> rights =
        isOwnFaction && !myself ? FactionPermissionsDataManager::GetFactionPermission(userData, allianceData) : nullptr;
    const bool isMember = isOwnFaction && factions.PlayerAlliance->MemberIds.Contains(userId);
    const bool isAbove = rights && isMember && FactionManager_r47::CanChangeRole(userData, factions.GetSelf());
    const bool mayKick = isAbove && rights->MemberKick;
    const bool mayDemote = isAbove && rights->MemberDemote && userData->Role != FactionPermissionsDataManager::Instance().GetLowestRole();
    const bool leads = isAbove && FactionPermissionsDataManager::Instance().IsNewRoleIsHighestRank(userData, allianceData->Level);
    const bool mayPromote = isAbove && (leads ? rights->MemberPromoteToLeader : rights->MemberPromote);
    const bool mayAccept = rights && !isMember && invited && rights->MemberAccept;
    Switch(kickButton, mayKick);
    Switch(demoteButton, mayDemote);
    Switch(promoteButton, mayPromote);
    Switch(acceptButton, mayAccept);
    Switch(rejectButton, mayAccept);
    Switch(officerBar, mayKick || mayDemote || mayPromote || mayAccept);
}

// ---- Buttons. The manager asks before it promotes, demotes or kicks.

void FactionPlayerProfileController::OnClickPromote() { AllianceManager::Instance()->PromoteUser(userData->Id, userData->Name); }
void FactionPlayerProfileController::OnClickDemote() { AllianceManager::Instance()->DemoteUser(userData->Id); }
void FactionPlayerProfileController::OnClickKick() { AllianceManager::Instance()->KickUser(userData->Id); }
void FactionPlayerProfileController::OnClickAccept() { AllianceManager::Instance()->AcceptJoinRequest(userData->Id); }
void FactionPlayerProfileController::OnClickReject() { AllianceManager::Instance()->RejectJoinRequest(userData->Id); }
void FactionPlayerProfileController::OnClickActivity()
{
    Multiplayer::ExecuteWithBlocking(Multiplayer::GetPlayerTrackedActivities(userId));
}
void FactionPlayerProfileController::OnClickWebPortal() { ShowWebPage(GameConstants::PlayerProfileUrl(card->GetName())); }
