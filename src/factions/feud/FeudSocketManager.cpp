#include "factions/feud/FeudSocketManager.h"

#include "app/profile/LKPlayerData.h"
#include "app/profile/PlayerInfoScript.h"
#include "app/startup/SceneFlowManager.h"
#include "core/Follow.h"
#include "core/TFUtils.h"
#include "core/ZQXLocalization.h"
#include "engine/core/Json.h"
#include "engine/net/HubClient.h"
#include "factions/FactionEvents.h"
#include "factions/FactionReports.h"
#include "factions/feud/FactionFeudData.h"
#include "factions/feud/FactionFeudManager.h"
#include "factions/feud/FactionFeudMatchup.h"
#include "factions/feud/FeudMessages.h"
#include "factions/feud/FeudWays.h"
#include "net/SQSettings.h"
#include "ui/popups/Tell.h"
#include "ui/popups/ToastController.h"

DESCRIBE(FeudSocketManager) { SCENE("SpindleStartUpScene", Lasting::ThroughLoads); }

void FeudSocketManager::OnEnabled() { Follow(this, ICMultiplayerEvent::onGetFeudState, &FeudSocketManager::Init); }

bool FeudSocketManager::IsFeudActive()
{
    return FactionFeudManager::HasInstance() && FactionFeudManager::Instance()->curState() >= FactionFeudManager::Searching;
}

void FeudSocketManager::Init()
{
    if (IsFeudActive() && FactionFeudManager::IsReadyToCallGetFeudState()) SpindleSocketManager::Init();
}

std::string FeudSocketManager::GetAddress()
{
    return FactionHubAddress(SQSettings::FEUD_LOBBY_URL(), FactionFeudManager::Instance()->privateIP);
}

void FeudSocketManager::RegisterSocketEvent()
{
    HubClient& hub = *hubConnection;
    hub.On("NoFeudMatchFound", Bind(this, &FeudSocketManager::OnNoFeudMatchFound));
    hub.On("FeudMatchFound", Bind(this, &FeudSocketManager::OnFeudMatchFound));
    hub.On("FeudClaimOpponentBroadcast", Bind(this, &FeudSocketManager::OnClaimOpponent));
    hub.On("FeudReleaseOpponentBroadcast", Bind(this, &FeudSocketManager::OnReleaseOpponent));
    hub.On("FeudCacheLeaderboardUpdateBroadcast", Bind(this, &FeudSocketManager::OnUpdateLeaderboard));
    hub.On("FeudTeamUpdateBroadcast", Bind(this, &FeudSocketManager::OnTeamUpdate));
    hub.On("EndBrawlBroadcast", Bind(this, &FeudSocketManager::OnEndBrawl));
    hub.On("FeudTeamJoinMatchmakerBroadcast", Bind(this, &FeudSocketManager::OnTeamJoinMatchmaker));
}

void FeudSocketManager::OnConnected()
{
    if (!IsFeudActive()) {
        StartRoutine(CloseSocket());
        return;
    }
    RefreshData();
    SpindleSocketManager::OnConnected();
}

void FeudSocketManager::OnError(const std::string& error)
{
    SpindleSocketManager::OnError(error);
    if (IsFeudActive()) SetConnectState(ConnectionState::SocketError);
}

void FeudSocketManager::OnAppFocused()
{
    if (!IsFeudActive()) StartRoutine(CloseSocket());
}

void FeudSocketManager::OnFeudOver()
{
    RefreshData();
    OnLeaveFaction();
    StartRoutine(CloseSocket());
}

void FeudSocketManager::RefreshData()
{
    if (std::exchange(doneFirstCallRefreshData, true)) FactionFeudManager::Instance()->Refresh(UnifiedUpdateCallbackFlag::All);
}

// ---- What is announced

static bool IsOwnTeam(const std::string& teamId)
{
    const Ptr<FactionFeudMatchup>& team = FactionFeudManager::Instance()->curAllianceMatchup;
    return team && !teamId.empty() && team->teamID == teamId;
}

static void ShowLinkToFeud(const char* text)
{
    ToastController::ShowActionableToast(ZQXLocalization::Get(text), FactionFeudManager::kLink);
}

// Without a screen that shows it, the next visit fetches it.
void FeudSocketManager::FeudUpdateTeam()
{
    FactionFeudManager& feuds = *FactionFeudManager::Instance();
    if (FactionFeudManager::IsShown()) feuds.UpdateTeam();
    else feuds.SetFlagUpdateData(UnifiedUpdateCallbackFlag::Routing_FeudHub, true);
}

void FeudSocketManager::OnNoFeudMatchFound(const Value& match)
{
    if (!SceneFlowManager::InBattleScene()) {
        if (!match.IsMap() || !IsOwnTeam(TFUtils::LoadString(match, "TeamId", ""))) return;
        FeudMessages::LeaveFeudChat();
        ShowLinkToFeud("!!FF_TOAST_NO_OPPONENT_FOUND");
    }
    FeudUpdateTeam();
}

void FeudSocketManager::OnFeudMatchFound(const Value& match)
{
    FactionFeudManager& feuds = *FactionFeudManager::Instance();
    if (!SceneFlowManager::InBattleScene()) {
        // Who has looked away since he joined doesn't know his team yet.
        if (!feuds.curAllianceMatchup && feuds.isPlayerTeamSet) return feuds.Refresh(UnifiedUpdateCallbackFlag::Notify_Matchmade);
        if (!match.IsMap() || !IsOwnTeam(TFUtils::LoadString(match, "TeamId", ""))) return;
        if (feuds.curFactionFeud && !feuds.curFactionFeud->Name.empty()) LKAnalyticsManager::TrackAllianceDataJoinedWar();
        if (feuds.GetSelf()) FeudWays::TellElsewhere("!!FF_MSG_MATCH_FOUND");
        FeudMessages::LeaveFeudChat();
    }
    FeudUpdateTeam();
}

// Lists in JSON: anything else is ignored.
static ValueList ReadAnnouncement(const std::string& text)
{
    Value list;
    return Json::TryParse(text, list) && list.IsList() ? list.List() : ValueList();
}

// [code, who, brawl]
static std::string ReadBrawl(const std::string& text)
{
    const ValueList values = ReadAnnouncement(text);
    return values.size() > 2 && values[2].IsText() ? values[2].Text() : "";
}
void FeudSocketManager::OnClaimOpponent(const std::string& text) { FactionFeudManager::Instance()->QueueClaimedOpponent(ReadBrawl(text)); }
void FeudSocketManager::OnReleaseOpponent(const std::string& text)
{
    FactionFeudManager::Instance()->QueueReleaseOpponent(ReadBrawl(text));
}

void FeudSocketManager::OnUpdateLeaderboard() { FactionFeudManager::Instance()->UpdateLeaderboard(); }

// [code, team, brawl]
void FeudSocketManager::OnEndBrawl(const std::string& text)
{
    const ValueList values = ReadAnnouncement(text);
    if (values.size() != 3 || !values[0].IsNumber() || values[0].To<int>() < 0 || !values[1].IsText() || !values[2].IsText()) return;
    FeudMessages::OnEndBrawl(values[1].Text(), values[2].Text());
}

void FeudSocketManager::OnTeamJoinMatchmaker(const std::string& text)
{
    const std::string& player = PlayerInfoScript::Player().ID;
    if (!player.empty() && text.find(player) != std::string::npos) Toast("!!FF_MSG_TEAM_FULL");
}
