// What is still to come of the lobby.
#include "engine/core/NotBuilt.h"
#include "factions/boss/FBLobbyManager_R53.h"

void FBLobbyManager_R53::CreateRoom(int difficulty, const Ptr<WrestlerItem>& superstar) { NOT_BUILT(); }
void FBLobbyManager_R53::JoinRoom(const Room& room, const Ptr<WrestlerItem>& superstar) { NOT_BUILT(); }
void FBLobbyManager_R53::LeaveRoom(const Room& room) { NOT_BUILT(); }
void FBLobbyManager_R53::StartBattle(const Room& room) { NOT_BUILT(); }
void FBLobbyManager_R53::StartBattleNoMin(const Room& room) { NOT_BUILT(); }
void FBLobbyManager_R53::PlayerReady(const Room& room) { NOT_BUILT(); }
void FBLobbyManager_R53::PlayerUnready(const Room& room, bool lockInput, Callback<> onSuccess) { NOT_BUILT(); }
void FBLobbyManager_R53::PlayerReplaceWrestler(const Slot& slot, const Ptr<WrestlerItem>& superstar) { NOT_BUILT(); }
void FBLobbyManager_R53::KickPlayer(const Room& room, const Slot& member) { NOT_BUILT(); }
void FBLobbyManager_R53::GetAvailablePlayersToInvite(const Room& room) { NOT_BUILT(); }
void FBLobbyManager_R53::GetNotAvailablePlayersToInvite(const Room& room) { NOT_BUILT(); }
void FBLobbyManager_R53::InvitePlayers(const Room& room, const List<std::string>& userIds) { NOT_BUILT(); }
void FBLobbyManager_R53::ChangeRoomMode(const Room& room, bool makeGlobal) { NOT_BUILT(); }
void FBLobbyManager_R53::UpdateRoomData(const Room& room, bool lockInput) { NOT_BUILT(); }
void FBLobbyManager_R53::GlobalRoomDisband(bool lockInput) { NOT_BUILT(); }
void FBLobbyManager_R53::CountinueFindGlobalRoom() { NOT_BUILT(); }
bool FBLobbyManager_R53::CanCreateRoom()
{
    NOT_BUILT();
    return false;
}
bool FBLobbyManager_R53::CanJoinRoom(const Room& room)
{
    NOT_BUILT();
    return false;
}
bool FBLobbyManager_R53::CanStartBattle(const Room& room)
{
    NOT_BUILT();
    return false;
}
bool FBLobbyManager_R53::CanKickPlayer(const Room& room, const Slot& member)
{
    NOT_BUILT();
    return false;
}
bool FBLobbyManager_R53::CanSendInvitePlayer(const Room& room, bool forTimer)
{
    NOT_BUILT();
    return false;
}
bool FBLobbyManager_R53::CanChangeRoomMode(const Room& room, bool makeGlobal)
{
    NOT_BUILT();
    return false;
}
void FBLobbyManager_R53::OnBattlePhaseLocked(bool showPopupWarning, PlayerAction action) { NOT_BUILT(); }
void FBLobbyManager_R53::WrestlerEquipBossbreaker(const Ptr<WrestlerItem>& superstar) { NOT_BUILT(); }
void FBLobbyManager_R53::WrestlerUpgradeBossBreaker(const Ptr<WrestlerItem>& superstar) { NOT_BUILT(); }
void FBLobbyManager_R53::WrestlerUpgrade(const Ptr<WrestlerItem>& superstar) { NOT_BUILT(); }
void FBLobbyManager_R53::WrestlerAssignMove(const Ptr<WrestlerItem>& superstar) { NOT_BUILT(); }
void FBLobbyManager_R53::WrestlerUpdateTrainer(const std::string& superstarId) { NOT_BUILT(); }
void FBLobbyManager_R53::WrestlerEquipSkin(const Ptr<WrestlerItem>& superstar) { NOT_BUILT(); }
void FBLobbyManager_R53::OnGoToWrestlerManageScreen(const Ptr<WrestlerItem>& superstar) { NOT_BUILT(); }
void FBLobbyManager_R53::GetLobbyData_SuccessCallback(const Value& rooms) { NOT_BUILT(); }
void FBLobbyManager_R53::OnPlayerAction_Callback(const Result& result, PlayerAction action, const Callback<>& onSuccess) { NOT_BUILT(); }
void FBLobbyManager_R53::OnPlayerAction_ErrorCallback(PlayerAction action) { NOT_BUILT(); }
void FBLobbyManager_R53::OnRoomCreated_Listener(const Value& rooms) { NOT_BUILT(); }
void FBLobbyManager_R53::OnRoomUpdate_Listener(const Value& rooms, const std::string& action) { NOT_BUILT(); }
void FBLobbyManager_R53::OnRoomMemberUpdate_Listener(const Value& slots, const Value& room, const std::string& action) { NOT_BUILT(); }
void FBLobbyManager_R53::OnRoomMemberLeave_Listener(const Value& room, const std::string& userId, const Value& newLeader) { NOT_BUILT(); }
void FBLobbyManager_R53::OnStartBattle_Listener(const std::string& startData) { NOT_BUILT(); }
void FBLobbyManager_R53::OnStartBattleLocal_Listener(const std::string& startData) { NOT_BUILT(); }
void FBLobbyManager_R53::GetAvailablePlayersToInvite_Listener(const Value& players) { NOT_BUILT(); }
void FBLobbyManager_R53::GetNotAvailablePlayersToInvite_Listener(const Value& players) { NOT_BUILT(); }
void FBLobbyManager_R53::ReceiveInvite_Listener(const std::string& roomId, const std::string& leaderName, int64_t time) { NOT_BUILT(); }
void FBLobbyManager_R53::KickPlayer_Listener(const Value& room, const std::string& userId) { NOT_BUILT(); }
void FBLobbyManager_R53::UserBlockedInfo_Listener(const std::string& userId, const Value& info) { NOT_BUILT(); }
void FBLobbyManager_R53::RoomDelete_Listener(const std::string& roomId) { NOT_BUILT(); }
void FBLobbyManager_R53::ChangeRoomModeGlobal_Listener(const Value& room) { NOT_BUILT(); }
void FBLobbyManager_R53::MatchNotFound_Listener(const Value& room) { NOT_BUILT(); }
void FBLobbyManager_R53::ChangeRoomModeFaction_Listener(const Value& room, const std::string& reason) { NOT_BUILT(); }
void FBLobbyManager_R53::Matchmaking_Listener(const Value& room, const Value& result) { NOT_BUILT(); }
void FBLobbyManager_R53::OutFaction_Listener(const std::string& reason) { NOT_BUILT(); }
