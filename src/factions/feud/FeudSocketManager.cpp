#include "factions/feud/FeudSocketManager.h"

#include "engine/core/NotBuilt.h"
#include "engine/net/HubClient.h"
#include "factions/FactionEvents.h"
#include "factions/feud/FactionFeudManager.h"
#include "net/SQSettings.h"

DESCRIBE(FeudSocketManager) { SCENE("SpindleStartUpScene", Lasting::ThroughLoads); }

static constexpr const char* kAnnouncements[] = {"NoFeudMatchFound", "FeudMatchFound", "FeudClaimOpponentBroadcast",
    "FeudReleaseOpponentBroadcast", "FeudCacheLeaderboardUpdateBroadcast", "FeudTeamUpdateBroadcast", "EndBrawlBroadcast",
    "FeudTeamJoinMatchmakerBroadcast"};

void FeudSocketManager::OnEnabled() { ICMultiplayerEvent::onGetFeudState += Bind(this, &FeudSocketManager::Init); }
void FeudSocketManager::OnDisabled() { ICMultiplayerEvent::onGetFeudState -= Bind(this, &FeudSocketManager::Init); }

bool FeudSocketManager::IsFeudActive()
{
    return FactionFeudManager::HasInstance() && FactionFeudManager::Instance()->curState >= FactionFeudManager::Searching;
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
    for (const char* method : kAnnouncements) hubConnection->On(method, Bind(this, &FeudSocketManager::OnAnnouncement));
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

void FeudSocketManager::RefreshData() { NOT_BUILT(); }
void FeudSocketManager::OnAnnouncement() { NOT_BUILT(); }
