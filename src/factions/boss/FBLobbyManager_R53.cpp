#include "factions/boss/FBLobbyManager_R53.h"

#include "app/profile/LKPlayerData.h"
#include "app/profile/PlayerInfoScript.h"
#include "battle/session/BattleConnectionManager_R50.h"
#include "engine/core/NotBuilt.h"
#include "factions/boss/FBRoomData_R53.h"

DESCRIBE(FBLobbyManager_R53) { SCENE("SpindleStartUpScene", Lasting::ThroughLoads); }

bool FBLobbyManager_R53::IsPlayerJoinedRoom() const
{
    NOT_BUILT();
    return false;
}
bool FBLobbyManager_R53::CanAccessBattleFeature()
{
    NOT_BUILT();
    return false;
}
void FBLobbyManager_R53::WrestlerUpgrade(const Ptr<WrestlerItem>& superstar) { NOT_BUILT(); }
void FBLobbyManager_R53::WrestlerAssignMove(const Ptr<WrestlerItem>& superstar) { NOT_BUILT(); }
void FBLobbyManager_R53::WrestlerUpdateTrainer(const std::string& superstarId) { NOT_BUILT(); }
void FBLobbyManager_R53::WrestlerEquipSkin(const Ptr<WrestlerItem>& superstar) { NOT_BUILT(); }
void FBLobbyManager_R53::OnPlayerTapOnToast(const std::string& url) { NOT_BUILT(); }

// ---- The room whose battle runs

void FBLobbyManager_R53::StartBattleLocal(const Value& place)
{
    const Ref<BattleConnectionManager_R50>& session = BattleConnectionManager_R50::Instance();
    session->ConnectSocket(session->wsConnectInfo, session->wsToken, /*isBossMode=*/true, place["battle_server_address"].To<std::string>());
}

void FBLobbyManager_R53::CloseStartedRoom(bool) { m_started = nullptr; }

void FBLobbyManager_R53::OnGoToWrestlerManageScreen(const Ptr<WrestlerItem>&) { NOT_BUILT(); }

Ptr<FBRoomSlotData_R53> FBLobbyManager_R53::GetPlayerSlot(const FBRoomData_R53& room) const
{
    for (const auto& [id, slot] : room.slotsData)
        if (slot && slot->ID == PlayerInfoScript::Player().ID) return slot;
    return nullptr;
}
