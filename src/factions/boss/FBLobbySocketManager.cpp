#include "factions/boss/FBLobbySocketManager.h"

#include "engine/core/NotBuilt.h"
#include "engine/net/HubClient.h"
#include "factions/boss/BossEventManager.h"
#include "factions/boss/FBLobbyManager_R53.h"
#include "factions/home/FactionHomeController_r47.h"
#include "net/SQSettings.h"

DESCRIBE(FBLobbySocketManager) { SCENE("FrontEndScene"); }

static constexpr const char* kLobbyEvents[] = {"RoomCreated", "RoomUpdate", "RoomMemberUpdate", "RoomMemberLeave", "StartBattle",
    "StartBattleLocal", "Chat", "AvailablePlayers", "UnavailablePlayers", "Invite", "RoomMemberKicked", "UserBlockedInfo", "RoomDelete",
    "ChangeRoomModeGlobal", "MatchNotFound", "ChangeRoomModeFaction", "Matchmaking", "OutFaction"};

void FBLobbySocketManager::Init()
{
    if (FBLobbyManager_R53::CanAccessBattleFeature()) SpindleSocketManager::Init();
}

std::string FBLobbySocketManager::GetAddress()
{
    return FactionHubAddress(SQSettings::LOBBY_URL(), BossEventManager::Instance()->PrivateIP);
}

void FBLobbySocketManager::RegisterSocketEvent() { hubConnection->On("Chat", Bind(this, &FBLobbySocketManager::Chat_ClientListener)); }

void FBLobbySocketManager::UnRegisterSocketEvent()
{
    for (const char* method : kLobbyEvents) hubConnection->Off(method);
}

void FBLobbySocketManager::OnConnected()
{
    OnAppFocused();
    if (hubConnection) SpindleSocketManager::OnConnected();
}

// The rooms have changed meanwhile, or the time for battles is over.
void FBLobbySocketManager::OnAppFocused()
{
    if (FBLobbyManager_R53::CanAccessBattleFeature()) GetLobbyData_ClientAction();
    else StartRoutine(CloseSocket());
}

void FBLobbySocketManager::OnError(const std::string& error)
{
    SpindleSocketManager::OnError(error);
    if (FBLobbyManager_R53::CanAccessBattleFeature()) return SetConnectState(ConnectionState::SocketError);
    const Ref<FactionHomeController_r47> home = FindFirst<FactionHomeController_r47>();
    if (home && home->currentTabIndex == FactionHomeController_r47::kBossTab) home->PopulateBossTab(false);
}

void FBLobbySocketManager::OnEnabled() {}
void FBLobbySocketManager::GetLobbyData_ClientAction() { NOT_BUILT(); }
void FBLobbySocketManager::Call(std::string_view, ValueList, PlayerAction, bool, Callback<>) { NOT_BUILT(); }
void FBLobbySocketManager::SendChatMessage_ClientAction(const std::string&) { NOT_BUILT(); }
void FBLobbySocketManager::ShowConnectionError(PlayerAction) { NOT_BUILT(); }
void FBLobbySocketManager::Chat_ClientListener(std::string, std::string, int64_t) { NOT_BUILT(); }
