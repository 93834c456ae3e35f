#include "factions/boss/lobby/FBRoomChat_R53.h"

#include "core/Follow.h"
#include "engine/ui/Text.h"
#include "factions/boss/BossEventManager.h"
#include "factions/boss/lobby/FBLobbySocketManager.h"
#include "factions/boss/lobby/FBPlayerJoinRoomBadge_R55.h"
#include "factions/boss/lobby/FBRoomChatPopupController.h"
#include "ui/stack/ScreenInfo.h"
#include "ui/stack/UIManager.h"
#include "ui/TemplateParts.h"
#include "ui/text/Grouped.h"

DESCRIBE(FBRoomChat_R53)
{
    FIELDS(unreadChatStack, stackObject)
    BUTTONS(OnClickChat)
}

void FBRoomChat_R53::OnEnabled()
{
    if (FBLobbySocketManager::HasInstance()) Follow(this, FBLobbySocketManager::Instance()->onChat, &FBRoomChat_R53::UpdateUnreadChatStack);
    UpdateUnreadChatStack();
}

void FBRoomChat_R53::OnClickChat()
{
    const FBLobbyManager_R53& rooms = *FBLobbyManager_R53::Instance();
    const Ptr<FBRoomData_R53> room = rooms.GetRoomData(rooms.shownRoomID);
    if (!rooms.IsPlayerJoinedRoom(room) || !UIManager::Instance()->IsIdle()) return;
    UIManager::Instance()->QueuePush(FBRoomChatPopupController::templateName, New<ScreenInfo>(ScreenInfo{{"roomData", room}}));
    FBLobbySocketManager::Instance()->ClearUnreadChat();
    if (const Ref<BossEventManager>& events = BossEventManager::Instance(); events->playerJoinRoomBadge)
        events->playerJoinRoomBadge->SetLastUnreadChatCount(0);
}

void FBRoomChat_R53::UpdateUnreadChatStack()
{
    constexpr int kMost = 10;
    const int unread = FBLobbySocketManager::HasInstance() ? FBLobbySocketManager::Instance()->GetUnreadChat() : 0;
    Switch(stackObject, unread > 0);
    Write(unreadChatStack, unread > kMost ? "9+" : Grouped(unread));
}
