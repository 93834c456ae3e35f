#include "factions/feud/FeudMessages.h"

#include "app/profile/LKPlayerData.h"
#include "app/profile/PlayerInfoScript.h"
#include "app/startup/SpindleStartUpScene.h"
#include "core/TFUtils.h"
#include "core/ZQXLocalization.h"
#include "engine/core/Guard.h"
#include "factions/FactionEvents.h"
#include "factions/feud/FactionFeudData.h"
#include "factions/feud/FactionFeudLeaderboardEntryData.h"
#include "factions/feud/FactionFeudManager.h"
#include "factions/feud/FactionFeudMatchup.h"
#include "factions/feud/FactionFeudRequests.h"
#include "factions/feud/FeudWays.h"
#include "factions/members/AllianceData.h"
#include "factions/members/AllianceManager.h"
#include "net/Granted.h"
#include "net/LarkspurErrorCode.h"
#include "pvp/MatchStartErrors.h"
#include "social/ChatChannel.h"
#include "social/ChatChannelManager.h"
#include "store/vip/PlayerSubscriptions.h"
#include "store/vip/PlayerVipInfoManager.h"
#include "ui/popups/Tell.h"
#include "ui/popups/ToastController.h"
#include "ui/stack/UIManager.h"

using Type = ICMPMessageType;

static FactionFeudManager& FeudModel() { return *FactionFeudManager::Instance(); }

// ---- Answers to updates

// A refused answer leaves everything as it was, and the next look asks again. Whoever waits goes on in either case.
void FeudMessages::OnState(Type type, MessageCursor data)
{
    FactionFeudManager& feuds = FeudModel();
    const UnifiedUpdateCallbackFlag flag = feuds.TakeFlag(type);
    SpindleStartUpScene::Instance()->IsGetFFDone = true;
    if (ICMultiplayer::IsRefused(type)) {
        feuds.SetFlagUpdateData(flag, true);
        return feuds.GetFeudDataCallback(flag);
    }
    SpindleStartUpScene::Instance()->ShouldBlockGetFeudState = true;
    Guarded("the state of a feud", [&] { feuds.ParseUnifiedUpdate(data.Current(), flag); });
    if (UIManager::enableFF) feuds.GetFeudDataCallback(flag);
    else {
        feuds.SetFlagUpdateData(flag, true);
        FeudWays::TellOfMaintenance();
    }
    ICMultiplayerEvent::onGetFeudState();
}

void FeudMessages::OnFirstState(Type type, MessageCursor data)
{
    FeudModel().firstReceiveGetFeudState = true;
    FeudModel().forceRequestGetFeudState = false;
    OnState(type, data);
}

void FeudMessages::OnTeamData(Type type, MessageCursor data)
{
    OnState(type, data);
    FeudModel().isLeavingSearching = false;
}

void FeudMessages::OnRankings(Type type, MessageCursor data)
{
    const UnifiedUpdateCallbackFlag flag = FeudModel().TakeFlag(type);
    const bool isRefused = ICMultiplayer::CodeOf(type) < 0;
    if (isRefused) FeudModel().SetFlagUpdateData(flag, true);
    else if (const FactionFeudManager::State state = FeudModel().curState();
        data.Current().IsMap() && state != FactionFeudManager::Inactive && state != FactionFeudManager::Upcoming)
        Guarded("the rankings of a feud", [&] { FeudModel().ReadRankings(data.Current()); });
    if (isRefused || UIManager::enableFF) FeudModel().GetFeudDataCallback(flag);
    else FeudWays::TellOfMaintenance();
}

// ---- Joining and leaving a team

static void TellWhyNot(int code)
{
    if (LarkspurErrorCode(code) != LarkspurErrorCode::FACTIONFEUDALREADYINTEAM) ProcessPVPMatchStartError(code);
}

static void OnJoinTeam(Type type, MessageCursor)
{
    FeudModel().isSendingJoinTeamRequest = false;
    FeudModel().JoinAttemptComplete();
    if (ICMultiplayer::IsRefused(type)) {
        FeudModel().ForceRefreshFeudData();
        return TellWhyNot(ICMultiplayer::CodeOf(type));
    }
    FeudModel().isPlayerTeamSet = true;
    FeudModel().force_join = 0;
}

static void OnLeaveTeam(Type type, MessageCursor)
{
    FeudModel().UnjoinAttemptComplete();
    if (ICMultiplayer::IsRefused(type)) {
        if (type == Type::FF_LEAVE_TEAM_R56) FeudModel().ForceRefreshFeudData();
        return TellWhyNot(ICMultiplayer::CodeOf(type));
    }
    FeudModel().isPlayerTeamSet = false;
    FeudModel().force_join = 0;
}

// ---- What is announced to all

void FeudMessages::LeaveFeudChat()
{
    const Ref<ChatChannelManager>& chats = ChatChannelManager::Instance();
    if (!chats || !chats->IsSubscribedToFactionFeud() || !AllianceManager::IsInFaction()) return;
    const Ptr<ChatChannel> chat = chats->GetChannel(ChatChannelType::FACTION_FEUD);
    chat->Unsubscribe();
    chat->Subscribe(AllianceManager::Instance()->PlayerAlliance->ID);
}

void FeudMessages::OnEndBrawl(const std::string& teamId, const std::string& brawlId)
{
    LKPlayerData& player = PlayerInfoScript::Player();
    PlayerSubscriptions& subscriptions = PlayerInfoScript::Subscriptions();
    if (subscriptions.NeedRemoveJQVSAfterFFBrawl && !player.HaveSubsOrVipActive()) PlayerVipInfoManager::RemoveJQVSFromServerSide();
    subscriptions.NeedRemoveJQVSAfterFFBrawl = false;
    PlayerInfoScript::Instance()->SaveLK();

    FactionFeudManager& feuds = FeudModel();
    const Ptr<FactionFeudMatchup> team = feuds.curAllianceMatchup;
    if (!team || team->brawlID != brawlId) return;
    if (feuds.GetSelf()) FeudWays::TellElsewhere("!!FF_MSG_BRAWL_ENDED");
    if (team->teamID != teamId) return;
    feuds.Refresh(UnifiedUpdateCallbackFlag::End_Brawl, /*isAfterBattle=*/true);
    LeaveFeudChat();
}

static std::string NextText(MessageCursor& data)
{
    const Value value = data.Current();
    data.MoveNext();
    return value && !value.IsMap() && !value.IsList() ? value.To<std::string>() : "";
}

static void OnEndBrawlMessage(MessageCursor data)
{
    const std::string team = NextText(data);
    FeudMessages::OnEndBrawl(team, NextText(data));
}

static void OnNoMatchFound(MessageCursor data)
{
    const Ptr<FactionFeudMatchup>& team = FeudModel().curAllianceMatchup;
    if (!team || team->teamID != NextText(data)) return;
    FeudMessages::LeaveFeudChat();
    FeudModel().QueueFeudUpdateTeam();
    ToastController::ShowActionableToast(ZQXLocalization::Get("!!FF_TOAST_NO_OPPONENT_FOUND"), FactionFeudManager::kLink);
}

static void OnMatchResult(MessageCursor data)
{
    const Ptr<FactionFeudMatchup>& team = FeudModel().curAllianceMatchup;
    if (team && team->brawlID == NextText(data))
        FeudModel().Refresh(UnifiedUpdateCallbackFlag::Match_Result_Broadcast, /*isAfterBattle=*/true);
}

static void OnClaim(MessageCursor data)
{
    NextText(data);
    FeudModel().QueueClaimedOpponent(NextText(data));
}
static void OnRelease(MessageCursor data)
{
    NextText(data);
    FeudModel().QueueReleaseOpponent(NextText(data));
}

static void RefreshAfterRefusal() { FeudModel().ForceRefreshFeudData(); }

// ---- Answers of the older way

static void ShowFeudScreen() { FeudModel().DisplayFactionFeudScreen(""); }

void FeudMessages::OnFeuds(Type type, MessageCursor data)
{
    if (ICMultiplayer::IsRefused(type)) return FeudModel().ClearMatchups();
    if (!data.Current().IsList()) return;
    if (data.Current().size() == 0) return ShowFeudScreen();
    if (data.Current()[0].IsMap()) FeudModel().UpdateCurrentFeud(data.Current()[0]);
}

void FeudMessages::OnLineUp(Type type, MessageCursor data)
{
    const bool isOwn = type == Type::FF_GET_INDIVIDUAL_ROSTER, isRefused = ICMultiplayer::IsRefused(type);
    if (!isRefused && data.Current().IsMap()) FeudModel().UpdatePlayerRoster(data.Current());
    else if (isOwn) {
        FeudModel().ClearMatchups();
        FeudModel().CreateEmptyRoster();
    }
    if (isOwn && !isRefused) FeudModel().RedrawFactionFeudData();
}

void FeudMessages::OnProgress(MessageCursor data)
{
    if (!data.Current().IsMap() || TFUtils::LoadLong(data.Current(), "start_ts", -1) < 0) return;
    FeudModel().UpdateBrawlProgress(data.Current());
    ShowFeudScreen();
    FeudModel().RedrawFactionFeudData();
}

void FeudMessages::OnPendingTeam(MessageCursor data)
{
    if (data.Current().IsMap()) {
        FeudModel().ReadTeams(ValueMap{{"pending_team", data.Current()}}, UnifiedUpdateCallbackFlag::None);
        if (FeudModel().curFactionFeud) ShowFeudScreen();
        LeaveFeudChat();
    }
    FeudModel().RedrawFactionFeudData();
}

void FeudMessages::OnFactionRanking(MessageCursor data)
{
    if (!data.Current().IsList()) return;
    FeudModel().ReadRankings(ValueMap{{"feud_lb", data.Current()}, {"previous_feud_lb", data.Current()}});
    FeudModel().GetFactionFeudUserLeaderboard();
}

void FeudMessages::OnMemberRanking(MessageCursor data)
{
    if (data.Current().IsMap() && data.Current().size() > 0) FeudModel().MergeMemberBoard(data.Current());
    FeudModel().UpdateLeaderboardUI();
    FeudModel().RedrawFactionFeudData();
}

static void IgnoreAnnouncement(Type, MessageCursor) {}

void FeudMessages::Register(ICMultiplayer& hub)
{
    static constexpr RefusalText kClaimRefusals[] = {
        {0, "!!FF_ERROR_OPP_CLAIMED", "!!FF_ERROR_OPP_CLAIMED_DESC", nullptr, RefreshAfterRefusal}};
    static constexpr RefusalText kReleaseRefusals[] = {{0, nullptr, nullptr, nullptr, RefreshAfterRefusal}};
    static constexpr auto nothing = [](MessageCursor) {};

    hub.On(Type::FF_GET_FEUD_STATE_R56, OnFirstState);
    for (const Type type :
        {Type::FF_GET_FEUD_STATE, Type::FEUD_GET_CURRENT_OPPONENT_R56, Type::FF_GET_ROUTING_FEUD_HUB_R56, Type::FEUD_GET_END_BRAWL_R56})
        hub.On(type, OnState);
    hub.On(Type::FF_GET_TEAM_DATA_R56, OnTeamData);
    hub.On(Type::FF_GET_UPDATE_LEADERBOARD_R56, OnRankings);
    for (const Type type : {Type::FEUD_SAVE_FEUD_ROSTER_R56, Type::SAVE_FEUD_ROSTER})
        hub.On(type, Granted([](MessageCursor) { ICMultiplayerEvent::onGetFeudState(); }));
    for (const Type type : {Type::FF_JOIN_TEAM_R56, Type::JOIN_TEAM}) hub.On(type, OnJoinTeam);
    for (const Type type : {Type::FF_LEAVE_TEAM_R56, Type::LEAVE_TEAM}) hub.On(type, OnLeaveTeam);
    hub.On(Type::FEUD_CLAIM_OPPONENT_R56, Granted(nothing, kClaimRefusals));
    hub.On(Type::FEUD_RELEASE_OPPONENT_R56, Granted(nothing, kReleaseRefusals));
    for (const Type type : {Type::FEUD_END_BRAWL_BROADCAST_R56, Type::FF_END_BRAWL_BROADCAST}) hub.On(type, Granted(OnEndBrawlMessage));

    hub.On(Type::GET_FACTION_FEUD, OnFeuds);
    hub.On(Type::GET_FEUD_ROSTERS, OnLineUp);
    hub.On(Type::FF_GET_INDIVIDUAL_ROSTER, OnLineUp);
    hub.On(Type::JOIN_FEUD_MATCHMAKER, Granted([](MessageCursor) { Toast("!!FF_SEARCHING_MSG"); }));
    hub.On(Type::NO_FEUD_MATCH_FOUND, Granted(OnNoMatchFound));
    hub.On(Type::GET_FEUD_LEADERBOARD, Granted(OnFactionRanking));
    hub.On(Type::FF_GET_USER_LEADERBOARD, Granted(OnMemberRanking));
    hub.On(Type::FF_CLAIM_OPPONENT_BROADCAST, Granted(OnClaim));
    hub.On(Type::FF_RELEASE_OPPONENT_BROADCAST, Granted(OnRelease));
    hub.On(Type::FF_MATCH_RESULT_BROADCAST, Granted(OnMatchResult));
    hub.On(Type::GET_BRAWL_PROGRESS, Granted(OnProgress));
    hub.On(Type::FF_GET_PENDING_TEAM_DATA, Granted(OnPendingTeam));
    for (const Type type : {Type::FEUD_END_BRAWL_R56, Type::FF_END_BRAWL, Type::DELETE_FEUD_ROSTER, Type::UPDATE_TEAM,
             Type::GET_CURRENT_TEAM, Type::FF_UPDATE_LEADERBOARD})
        hub.On(type, ICMultiplayer::ReportRefusal);
    for (const Type type : {Type::FEUD_MATCH_FOUND, Type::FF_CLAIM_OPPONENT, Type::FF_RELEASE_OPPONENT, Type::FF_GET_TEAM_DATA,
             Type::TEAM_JOINED_MATCHMAKER, Type::FF_END_MATCH_BROADCAST})
        hub.On(type, IgnoreAnnouncement); // what follows is announced
}

static const bool s_added = ICMultiplayer::AddFeature(FeudMessages::Register);
