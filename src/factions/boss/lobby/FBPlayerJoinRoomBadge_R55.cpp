#include "factions/boss/lobby/FBPlayerJoinRoomBadge_R55.h"

#include "engine/core/Text.h"
#include "engine/system/Preferences.h"
#include "factions/boss/lobby/FBLobbyManager_R53.h"
#include "factions/boss/lobby/FBLobbySocketManager.h"
#include "factions/boss/lobby/FBRoomData_R53.h"

using enum FactionBadgeType;

static int UnreadChat() { return FBLobbySocketManager::HasInstance() ? FBLobbySocketManager::Instance()->GetUnreadChat() : 0; }

// ---- The player's room and whom he has seen there

void FBPlayerJoinRoomBadge_R55::Load()
{
    roomId = Preferences::GetText("fbpjrb_rid");
    const std::string seen = Preferences::GetText("fbpjrb_sids");
    slotIds = seen.empty() ? List<std::string>() : List<std::string>(Split(seen, ','));
}
void FBPlayerJoinRoomBadge_R55::Save() const
{
    Preferences::SetText("fbpjrb_rid", roomId);
    Preferences::SetText("fbpjrb_sids", JoinTexts(slotIds, ","));
    Preferences::Save();
}

void FBPlayerJoinRoomBadge_R55::Remember(const FBRoomData_R53& room)
{
    roomId = room.Id;
    slotIds.clear();
    for (const auto& [id, slot] : room.slotsData) slotIds.Add(id);
    Save();
}
void FBPlayerJoinRoomBadge_R55::Forget()
{
    roomId.clear();
    slotIds.clear();
    Save();
}

void FBPlayerJoinRoomBadge_R55::ResetChat(bool forgetsLines)
{
    lastUnreadChatCount = 0;
    if (!FBLobbySocketManager::HasInstance()) return;
    FBLobbySocketManager::Instance()->ClearUnreadChat();
    if (forgetsLines) FBLobbySocketManager::Instance()->ClearChatHistories();
}

void FBPlayerJoinRoomBadge_R55::MarkNothing()
{
    SetBadgeState(false, false, NewRoomChat);
    SetBadgeState(false, true, PlayerJoinRoom);
}
void FBPlayerJoinRoomBadge_R55::MarkNewcomers(const FBRoomData_R53& room) const
{
    const bool any = std::ranges::any_of(room.slotsData, [&](const auto& slot) { return !slotIds.Contains(slot.key); });
    SetBadgeState(any, true, PlayerJoinRoom);
}

// ---- What happens in the lobby

void FBPlayerJoinRoomBadge_R55::OnGetLobbyData()
{
    LoadOnce();
    const FBLobbyManager_R53& lobby = *FBLobbyManager_R53::Instance();
    const Ptr<FBRoomData_R53> own = lobby.GetRoomData(/*inMatch=*/false);
    if (own && own->Id != roomId) {
        Remember(*own);
        ResetChat(/*forgetsLines=*/true);
        SetBadgeState(false, false, NewRoomChat);
    }
    const Ptr<FBRoomData_R53> room = lobby.GetRoomData(roomId);
    if (room && !room->isInMatch && lobby.IsPlayerJoinedRoom(room)) return MarkNewcomers(*room);
    ResetChat();
    Forget();
    MarkNothing();
}

void FBPlayerJoinRoomBadge_R55::OnRoomCreated(const FBRoomData_R53& room)
{
    const Ptr<FBRoomSlotData_R53> slot = FBLobbyManager_R53::Instance()->GetPlayerSlot(room);
    if (slot && slot->isLeader) Remember(room);
}

void FBPlayerJoinRoomBadge_R55::OnJoinRoom(const FBRoomData_R53& room, const FBRoomSlotData_R53& slot, bool isShown)
{
    if (slot.ID == FBLobbyManager_R53::userID()) {
        Remember(room);
        SetBadgeState(false, true, PlayerJoinRoom);
    } else if (room.Id == roomId && isShown) {
        if (!slotIds.Contains(slot.ID)) slotIds.Add(slot.ID);
        Save();
    } else if (room.Id == roomId) SetBadgeState(!slotIds.Contains(slot.ID), true, PlayerJoinRoom);
}

void FBPlayerJoinRoomBadge_R55::OnRoomUpdate(const FBRoomData_R53& room)
{
    if (room.Id != roomId || !room.isInMatch) return;
    ResetChat();
    Forget();
    MarkNothing();
}

void FBPlayerJoinRoomBadge_R55::OnRoomMemberLeave(const FBRoomData_R53& room, const std::string& userId)
{
    if (room.Id != roomId) return;
    if (userId == FBLobbyManager_R53::userID()) {
        ResetChat(/*forgetsLines=*/true);
        Forget();
        return MarkNothing();
    }
    if (slotIds.Remove(userId)) Save();
    MarkNewcomers(room);
}

void FBPlayerJoinRoomBadge_R55::OnBattleBossPhaseEndCallback()
{
    ResetChat(/*forgetsLines=*/true);
    MarkNothing();
}

// ---- The player looks

void FBPlayerJoinRoomBadge_R55::OnClickRoomCard(const FBRoomData_R53& room)
{
    if (room.Id != roomId) return;
    Remember(room);
    lastUnreadChatCount = UnreadChat();
    MarkNothing();
}
bool FBPlayerJoinRoomBadge_R55::OnShowRoomDetail(const FBRoomData_R53& room)
{
    if (room.slotsData.Count() < 2 || room.Id != roomId) return false;
    OnClickRoomCard(room);
    return true;
}

bool FBPlayerJoinRoomBadge_R55::ShouldShowBadgeOnRoomCardSlot(const FBRoomData_R53& room, const FBRoomSlotData_R53* slot)
{
    LoadOnce();
    return room.Id == roomId && slot && slot->ID != FBLobbyManager_R53::userID() && !slotIds.Contains(slot->ID);
}
bool FBPlayerJoinRoomBadge_R55::ShouldShowBadgeOnRoomCard(const FBRoomData_R53& room) const
{
    return room.Id == roomId && !room.isInMatch && HaveNewChat();
}
bool FBPlayerJoinRoomBadge_R55::HaveNewChat() const { return lastUnreadChatCount < UnreadChat(); }
