#include "factions/members/AllianceManager.h"

#include "analytics/LKAnalyticsManager.h"
#include "app/home/BottomMenuController.h"
#include "app/home/MainMenuStackRoot.h"
#include "app/home/ScreenQueries.h"
#include "app/profile/LKPlayerData.h"
#include "app/profile/PlayerInfoScript.h"
#include "app/startup/SceneFlowManager.h"
#include "app/startup/SpindleStartUpScene.h"
#include "core/TFUtils.h"
#include "core/ZQXLocalization.h"
#include "data/MiscParams.h"
#include "engine/core/Json.h"
#include "engine/system/Clock.h"
#include "factions/boss/lobby/FBRoomData_R53.h"
#include "factions/FactionEvents.h"
#include "factions/FactionReports.h"
#include "factions/feud/FactionFeudManager.h"
#include "factions/feud/FeudSocketManager.h"
#include "factions/home/FactionHomeController_r47.h"
#include "factions/home/FactionLifeRequests.h"
#include "factions/invasion/map/InvasionMapUIController_R28.h"
#include "factions/members/AllianceData.h"
#include "factions/members/AllianceUserData.h"
#include "factions/members/FactionEditController.h"
#include "factions/members/FactionMemberController_r47.h"
#include "factions/members/FactionPermissionData.h"
#include "factions/members/FactionRequests.h"
#include "net/ICMultiplayer.h"
#include "net/RequestBuilder.h"
#include "social/ChatChannelManager.h"
#include "social/ChatEntryInfo.h"
#include "social/PubNubManager.h"
#include "tutorial/TutorialController.h"
#include "ui/popups/SimplePopupController.h"
#include "ui/stack/UIManager.h"

DESCRIBE(AllianceManager) { SCENE("SpindleStartUpScene", Lasting::ThroughLoads); }

static std::string PlayerId() { return PlayerInfoScript::HasInstance() ? PlayerInfoScript::Player().ID : ""; }

void AllianceManager::OnCreated()
{
    Singleton::OnCreated();
    Reset();
    SetRankPrivileges();
    ICMultiplayerEvent::onProcessRemoveAllianceMember += Bind(this, &AllianceManager::OnProcessRemoveAllianceMember);
}
void AllianceManager::OnDestroyed()
{
    ICMultiplayerEvent::onProcessRemoveAllianceMember -= Bind(this, &AllianceManager::OnProcessRemoveAllianceMember);
    Singleton::OnDestroyed();
}

// ---- How fresh the records are

void AllianceManager::OnFrame()
{
    timeUtilNextUpdate -= Clock::GameDelta();
    if (timeUtilNextUpdate > 0 && !ForceUpdate) return;
    if (!SpindleStartUpScene::IsReady() || !TutorialController::Instance()) return;
    timeUtilNextUpdate = UPDATE_INTERVAL;
    if (!TutorialController::IsFTUEComplete()) return;
    Multiplayer::UpdateLastOnline()->Execute();
    const bool isForced = ForceUpdate && IsPlayerFactionDataUpdateRequired();
    if (isForced || initialFactionDataLoadRequired) Multiplayer::GetPlayerAlliance()->Execute();
}

float AllianceManager::PlayerFactionUpdateCycle() { return float(MiscParams::Instance().DurationAsOnline) * 60; }
Duration AllianceManager::GetPlayerFactionDataUpdateDelta() const { return TFUtils::ServerTimeUtc() - PlayerFactionLastUpdatedTime; }

bool AllianceManager::IsPlayerFactionDataUpdateRequired()
{
    if (!std::exchange(ForceUpdate, false)) return GetPlayerFactionDataUpdateDelta().TotalSeconds() >= PlayerFactionUpdateCycle();
    onAllianceForceUpdate();
    return true;
}

// ---- Membership

bool AllianceManager::HasJoinedFaction() const
{
    return PlayerAlliance && !PlayerAlliance->ID.empty() && PlayerAlliance->hasRealAllianceName();
}

void AllianceManager::Reset()
{
    PlayerRank = 1;
    PlayerRole = "No Faction";
    PlayerAlliance = New<AllianceData>(AllianceData{.Tag = " "});
    initialFactionDataLoadRequired = true;
}

void AllianceManager::LoadPlayerDataFromDict(const Value& standing)
{
    const AllianceUserData::Standing own = AllianceUserData::LoadRankAndRole(standing);
    const auto blocked = TFUtils::LoadList<std::string>(standing, "blocked_syndicate_ids");
    const auto invited = TFUtils::LoadList<std::string>(standing, "pending_invite_syndicate_ids");
    const auto applied = TFUtils::LoadList<std::string>(standing, "pending_apply_syndicate_ids");
    if (!HasJoinedFaction()) // he has bought them for one that he will found
        for (const std::string& logo : TFUtils::TryLoadList<std::string>(standing, "logos").value_or(List<std::string>()))
            PlayerAlliance->AddLogoAsPurchased(logo);
    PlayerRank = own.rank;
    PlayerRole = own.role;
    const bool hasRank = PlayerRank != AllianceUserData::kNoRank;
    LKAnalyticsManager::SetProperty("alliance_rank", hasRank ? Value(PlayerRank) : Value());
    LKAnalyticsManager::SetProperty("alliance_role", PlayerRole);
    BlockedAllianceIds = blocked;
    PendingInviteAllianceIds = invited;
    SetPendingApplications(applied);
    List<std::string> others;
    for (const List<std::string>* ids : {&blocked, &invited, &applied}) others.insert(others.end(), ids->begin(), ids->end());
    if (!others.empty()) Multiplayer::GetOtherAlliances(others)->Execute();
}

void AllianceManager::JoinAlliance(const std::string& factionId, int64_t since)
{
    const Ref<PubNubManager>& channels = PubNubManager::Instance();
    if (!channels) return;
    if (ChatChannelManager::Instance()) ChatChannelManager::Instance()->SubscribeToFactionChannels(factionId);
    // Only the server writes there.
    const auto onMessage = [](const std::string& message, const DateTime&) {
        return ICMultiplayer::HasInstance() && ICMultiplayer::Instance()->UpdateMessagesHandler(message);
    };
    channels->Subscribe(factionId, onMessage, nullptr, double(since));
}

void AllianceManager::LeaveAlliance(bool wasKicked)
{
    const std::string faction = PlayerAlliance ? PlayerAlliance->ID : "";
    if (faction.empty() || faction == " ") return;
    if (wasKicked) PlayerInfoScript::Player().SaveJoinRequest(faction); // he has to wait before he asks again
    if (ChatChannelManager::Instance()) ChatChannelManager::Instance()->UnsubscribeToFactionChannels();
    if (PubNubManager::Instance()) PubNubManager::Instance()->Unsubscribe(faction);
    Reset();
    OpenAlliances.clear(); // the one that he has just left may be among them now
    if (wasKicked) {
        PlayerInfoScript::Player().ShowKickPopup = true;
        LKAnalyticsManager::TrackAllianceDataV2("Kick Out", {}, PreUpdateAllianceDataForAnalytics);
    }
    ICMultiplayerEvent::onProcessRemoveAllianceMember(PlayerAlliance->ID, PlayerId(), wasKicked);
    PlayerAlliance->ID = " ";
    if (FactionFeudManager::Instance()) FactionFeudManager::Instance()->OnLeaveFaction();
}

Ptr<AllianceData> AllianceManager::FindAllianceData(std::string_view factionId) const
{
    for (const Factions* factions : {&OtherAlliances, &OpenAlliances})
        for (const Ptr<AllianceData>& faction : *factions)
            if (faction->ID == factionId) return faction;
    return nullptr;
}

// ---- Members

Ptr<AllianceUserData> AllianceManager::GetAllianceUserData(std::string_view playerId) const { return userDataCache.Get(playerId); }
Ptr<AllianceUserData> AllianceManager::GetSelf() const { return GetAllianceUserData(PlayerId()); }
void AllianceManager::AddAllianceUserData(const Ptr<AllianceUserData>& member) { userDataCache.Set(member->Id, member); }
void AllianceManager::AddAllianceUserDataIfNotExist(const Ptr<AllianceUserData>& member)
{
    if (!userDataCache.Contains(member->Id)) AddAllianceUserData(member);
}
bool AllianceManager::RemoveAllianceUserData(std::string_view playerId) { return userDataCache.Remove(playerId); }

void AllianceManager::CleanupAllianceUserData()
{
    constexpr int kMostMembers = 2000;
    if (userDataCache.Count() <= kMostMembers) return;
    userDataCache.clear();
    PlayerFactionLastUpdatedTime = {}; // the members of the own faction have to come again
}

Ptr<FactionPermissionData> AllianceManager::GetPermissionData(std::string_view playerId) const
{
    return FactionPermissionsDataManager::GetMemberPermissions(GetAllianceUserData(playerId));
}

AllianceManager::Members AllianceManager::GetAvailablePlayersToInviteInFactionBoss(
    const List<std::string>& unavailable, const FBRoomData_R53& room) const
{
    Members members;
    for (const auto& [id, member] : userDataCache)
        if (!unavailable.Contains(id) || room.IsInvited(id)) members.Add(member);
    return members;
}

void AllianceManager::OverwriteUserRole(std::string_view playerId, const std::string& role)
{
    const Ptr<AllianceUserData> member = GetAllianceUserData(playerId);
    if (!member) return;
    const std::string roleBefore = std::exchange(member->Role, role);
    const int rankBefore = std::exchange(member->Rank, AllianceUserData::RoleToRank(role));
    ICMultiplayerEvent::onProcessSetMemberRankV2(member, roleBefore);
    ICMultiplayerEvent::onProcessSetMemberRank(member, rankBefore);
}

// ---- Factions that the player has applied to

void AllianceManager::AddPendingApplication(const std::string& factionId)
{
    if (IsPendingApplication(factionId)) return;
    PendingApplicationAllianceIds.Add(factionId);
    OnPendingApplicationAllianceIdsChanged();
}
void AllianceManager::SetPendingApplications(const List<std::string>& factionIds)
{
    PendingApplicationAllianceIds.clear();
    for (const std::string& id : factionIds)
        if (!IsPendingApplication(id)) PendingApplicationAllianceIds.Add(id);
    OnPendingApplicationAllianceIdsChanged();
}
void AllianceManager::RemovePendingApplication(const std::string& factionId)
{
    if (PendingApplicationAllianceIds.Remove(factionId)) OnPendingApplicationAllianceIdsChanged();
}
void AllianceManager::ClearPendingApplication() { SetPendingApplications({}); }

// ---- Healing and comments

void AllianceManager::UpdateHealRequestData(MessageCallback done, bool block)
{
    const Ptr<TFServerOp> request = Multiplayer::GetHealRequestData(std::move(done))->AlsoIfLost();
    if (block) Multiplayer::ExecuteWithBlocking(request);
    else request->Execute();
}

bool AllianceManager::AllianceCommentHandler(const std::string& message)
{
    const auto comment = New<ChatEntryInfo>();
    comment->Deserialize(Json::Parse(message));
    if (PlayerInfoScript::Player().IsUserBlocked(comment->UDID) || comment->TargetAlliance != PlayerAlliance->ID) return false;
    PlayerAlliance->CommentEntries.Add(comment);
    return true;
}

// ---- Out of the faction

void AllianceManager::OnProcessRemoveAllianceMember(const std::string&, const std::string& playerId, bool wasKicked)
{
    if (playerId == PlayerId()) ProcessKickedOutMenuTransition(wasKicked);
}

// What only members may see is open.
static bool IsInside()
{
    return FindOnStack<FactionHomeController_r47>() || FindOnStack<FactionMemberController_r47>() || FindOnStack<FactionEditController>() ||
           FindOnStack<InvasionMapUIController_R28>();
}

void AllianceManager::ProcessKickedOutMenuTransition(bool wasKicked)
{
    if (wasKicked) StartRoutine(TellOfKick());
    else if (!IsNotBackPopupFaction && SceneFlowManager::InFrontEnd() && IsInside()) GoBackToAllianceScreen();
}

// Not during a battle, nor over another popup, nor while he looks for another faction.
Routine AllianceManager::TellOfKick()
{
    co_await Until([this] {
        const bool isHome = SceneFlowManager::InFrontEnd() && SceneFlowManager::IsCurrentSceneLoaded();
        return isHome && !IsNotBackPopupFaction && SimplePopupController::HasInstance() && !SimplePopupController::Instance()->IsActive();
    });
    if (!std::exchange(PlayerInfoScript::Player().ShowKickPopup, false) || IsInFaction()) co_return;
    const Callback<> leave = Bind(this, [](AllianceManager& self) {
        if (IsInside()) self.GoBackToAllianceScreen();
    });
    SimplePopupController::Instance()->ShowMessage(
        ZQXLocalization::Get("!!ALLIANCE_KICK_TITLE"), ZQXLocalization::Get("!!ALLIANCE_KICK_MESSAGE"), leave);
    if (TutorialController::IsTeaching()) TutorialController::Instance()->StopTutorial();
}

void AllianceManager::GoBackToAllianceScreen()
{
    if (const Ref<TutorialController>& tutorial = TutorialController::Instance()) {
        if (tutorial->LastEnteredBlock.find("Faction") != std::string::npos) tutorial->LastEnteredBlock.clear();
        if (tutorial->IsAnyTutorialActive()) tutorial->StopTutorial();
    }
    BottomMenuController::Instance()->isOpenFactionAfter = true; // it opens the search once the home is on top
    UIManager::Instance()->QueuePopToScreen<MainMenuStackRoot>();
}
