// FBLobbyManager_R53: from the room into the battle, and out of it.
#include "battle/session/BattleConnectionManager_R50.h"
#include "factions/boss/FBLobbyManager_R53.h"

void FBLobbyManager_R53::StartBattleLocal(const Value& place)
{
    const Ref<BattleConnectionManager_R50>& session = BattleConnectionManager_R50::Instance();
    session->ConnectSocket(session->wsConnectInfo, session->wsToken, /*isBossMode=*/true, place["battle_server_address"].To<std::string>());
}

void FBLobbyManager_R53::EnterStartedRoom(const Room& room)
{
    rooms.Set(room->Id, room);
    startedRoomID = room->Id;
}

void FBLobbyManager_R53::CloseStartedRoom(bool notesVictory)
{
    const Room room = GetStartedRoomData();
    if (!room) return;
    DeleteRoom(room->Id);
    if (notesVictory) SetHighestBossDiffDefeated(*room);
}
