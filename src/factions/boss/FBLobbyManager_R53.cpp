#include "factions/boss/FBLobbyManager_R53.h"
#include "engine/core/NotBuilt.h"

DESCRIBE(FBLobbyManager_R53) { SCENE("FrontEndScene"); }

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
Ptr<FBRoomData_R53> FBLobbyManager_R53::GetStartedRoomData()
{
    NOT_BUILT();
    return nullptr;
}
void FBLobbyManager_R53::StartBattleLocal(const Value& place) { NOT_BUILT(); }
void FBLobbyManager_R53::CloseStartedRoom(bool) { NOT_BUILT(); }
