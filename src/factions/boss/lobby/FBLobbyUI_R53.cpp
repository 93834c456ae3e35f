#include "factions/boss/lobby/FBLobbyUI_R53.h"

#include "core/Follow.h"
#include "engine/scene/Instantiate.h"
#include "engine/ui/RectTransform.h"
#include "factions/boss/BossItem.h"
#include "factions/boss/FBLineupManager_R53.h"
#include "factions/boss/lobby/FBCreateRoom_R53.h"
#include "factions/boss/lobby/FBFindRoom_R53.h"
#include "factions/boss/lobby/FBLobbySocketManager.h"
#include "factions/boss/lobby/FBRoomDetail_R53.h"
#include "factions/home/FactionHomeController_r47.h"
#include "ui/popups/UIToolTipController.h"
#include "ui/stack/UIManager.h"
#include "ui/TemplateParts.h"

DESCRIBE(FBLobbyUI_R53) { FIELDS(container, connectingPanel, findRoomPrefab, roomDetailPrefab, createRoomPrefab, rewardTooltip) }

static FBLobbyManager_R53& Rooms() { return *FBLobbyManager_R53::Instance(); }

void FBLobbyUI_R53::OnEnabled()
{
    FBLobbyManager_R53& rooms = Rooms();
    Follow(this, rooms.onLobbyLoaded, &FBLobbyUI_R53::Show);
    Follow(this, rooms.onRoomCreated, &FBLobbyUI_R53::OnRoomCreated_Listener);
    Follow(this, rooms.onRoomUpdate, &FBLobbyUI_R53::OnRoomUpdate_Listener);
    Follow(this, rooms.onRoomMemberUpdate, &FBLobbyUI_R53::OnRoomMemberUpdate_Listener);
    Follow(this, rooms.onRoomMemberLeave, &FBLobbyUI_R53::OnRoomMemberLeave_Listener);
    Follow(this, rooms.onKickPlayer, &FBLobbyUI_R53::OnKickPlayer_Listener);
    Follow(this, rooms.onReceiveInvite, [](FBLobbyUI_R53& self) { self.FindRoom()->UpdateRoomCards(); });
    Follow(this, rooms.onRoomDelete, &FBLobbyUI_R53::OnRoomDelete_Listener);
    Follow(this, rooms.onChangeRoomModeGlobal, &FBLobbyUI_R53::OnRoomModeChanged);
    Follow(this, rooms.onChangeRoomModeFaction, &FBLobbyUI_R53::ChangeRoomModeFaction_Listener);
    Follow(this, rooms.onMatchmaking, &FBLobbyUI_R53::Matchmaking_Listener);
    Follow(this, rooms.onShowRooms, [](FBLobbyUI_R53& self) { self.ShowFindRoomPart(); });
    const Ref<FBLobbySocketManager>& socket = FBLobbySocketManager::Instance();
    if (socket) Follow(this, socket->updateSpiningEvent, &FBLobbyUI_R53::ShowConnectLobbySocketUI);
    ShowConnectLobbySocketUI(socket && socket->isShowingSpining);
}
void FBLobbyUI_R53::OnDisabled()
{
    if (FBLobbyManager_R53::HasInstance()) Rooms().shownRoomID.clear();
}

// ---- The faction's home shows it

void FBLobbyUI_R53::Show()
{
    GetObject().SetActive(true);
    if (currentOpenPart == FBLobbyPart::CreateRoom) return ShowCreateRoomPart();
    if (currentOpenPart == FBLobbyPart::FindRoom) return ShowFindRoomPart();
    const Room room = roomDetail && roomDetail->roomData ? Rooms().GetRoomData(roomDetail->roomData->Id) : nullptr;
    const bool isUsable = room && !room->isInMatch && (!room->isGlobal || Rooms().IsPlayerJoinedRoom(room));
    if (!isUsable) return ShowFindRoomPart();
    ShowRoomDetailPart(room);
}

void FBLobbyUI_R53::Hide() { GetObject().SetActive(false); }

void FBLobbyUI_R53::ShowReviewPeriodUI()
{
    GetObject().SetActive(true);
    ShowConnectLobbySocketUI(false);
    const Ref<FBFindRoom_R53> list = FindRoom();
    Open(FBLobbyPart::FindRoom);
    list->ShowReviewPeriodUI();
}

void FBLobbyUI_R53::ShowConnectLobbySocketUI(bool isConnecting)
{
    if (isConnecting && !FBLobbyManager_R53::CanAccessBattleFeature()) {
        if (factionHomeScreen) factionHomeScreen->PopulateBossTab(false);
        isConnecting = false;
    }
    Switch(connectingPanel, isConnecting);
}

// ---- The way out

// Others wait for a member who isn't ready, so he may not go away without a word. Without a connection he could not say any.
bool FBLobbyUI_R53::MustGetReady() const
{
    if (FBLobbySocketManager::HasInstance() && FBLobbySocketManager::Instance()->isShowingSpining) return false;
    if (!GetObject().IsActive() || currentOpenPart != FBLobbyPart::RoomDetail || !roomDetail->roomData) return false;
    const Slot slot = Rooms().GetPlayerSlot(roomDetail->roomData);
    return slot && !slot->isReady;
}

bool FBLobbyUI_R53::CanLeave()
{
    if (!MustGetReady() || roomDetail->roomData->isInMatch) return true;
    ShowWarningMustReady();
    return false;
}

bool FBLobbyUI_R53::ProcessOnClickBack()
{
    if (!GetObject().IsActive() || currentOpenPart == FBLobbyPart::FindRoom) return true;
    if (MustGetReady()) ShowWarningMustReady();
    else ShowFindRoomPart();
    return false;
}

// ---- Its parts

template <class Part>
Ref<Part> FBLobbyUI_R53::Make(Ref<Part>& part, const Ref<SceneObject>& pattern)
{
    if (part) return part;
    part = Instantiate(pattern, container)->GetComponent<Part>();
    part->lobbyUI = this;
    part->GetObject().SetActive(false);
    return part;
}

void FBLobbyUI_R53::Open(FBLobbyPart part)
{
    currentOpenPart = part;
    if (part != FBLobbyPart::RoomDetail) Rooms().shownRoomID.clear();
    Switch(findRoom, part == FBLobbyPart::FindRoom);
    Switch(roomDetail, part == FBLobbyPart::RoomDetail);
    Switch(createRoom, part == FBLobbyPart::CreateRoom);
}

void FBLobbyUI_R53::ShowFindRoomPart()
{
    const Ref<FBFindRoom_R53> list = FindRoom();
    Open(FBLobbyPart::FindRoom);
    list->CacheRoomFolded();
    list->Show();
}

void FBLobbyUI_R53::ShowRoomDetailPart(const Room& room)
{
    const Ref<FBRoomDetail_R53> detail = RoomDetail();
    Open(FBLobbyPart::RoomDetail);
    Rooms().shownRoomID = room->Id;
    detail->Show(room);
}

void FBLobbyUI_R53::ShowCreateRoomPart()
{
    const Ref<FBCreateRoom_R53> form = CreateRoom();
    Open(FBLobbyPart::CreateRoom);
    form->Show();
}

void FBLobbyUI_R53::Enter(const std::string& screen, Ptr<ScreenInfo> info)
{
    if (UIManager::Instance()->IsIdle()) UIManager::Instance()->QueuePush(screen, std::move(info));
}

void FBLobbyUI_R53::ShowOTRTooltip(const FBRoomData_R53& room, const Ref<SceneObject>& target)
{
    if (!room.bossItem || room.bossItem->Form->Rewards.size() != std::size(FBLineupManager_R53::kPlaces)) return; // one for each style
    UIToolTipController::Instance()->Show(target, {.tailDirection = UIToolTipController::TailDirection::AutoUpDown}, rewardTooltip,
        New<ScreenInfo>(ScreenInfo{{"boss", room.bossItem}}));
}

// ---- What happens in the rooms

void FBLobbyUI_R53::OnRoomCreated_Listener(const Room& newRoom)
{
    FindRoom()->UpdateRoomCards();
    if (Rooms().IsPlayerJoinedRoom(newRoom)) ShowRoomDetailPart(newRoom);
}

void FBLobbyUI_R53::OnRoomUpdate_Listener(const Room& room, PlayerAction action)
{
    if (action != PlayerAction::StartBattle) return;
    FindRoom()->UpdateRoomCards();
    if (!Rooms().IsShown(room->Id)) return;
    if (Rooms().IsPlayerJoinedRoom(room)) roomDetail->OnStartBattleSuccess();
    else ShowFindRoomPart();
}

// Slots change in place, so whatever the change was, the member is drawn as he stands.
void FBLobbyUI_R53::OnRoomMemberUpdate_Listener(const Room& room, const Slot& slot, PlayerAction action, bool shouldUpdateRoomCard)
{
    const bool isNew = action == PlayerAction::JoinRoom;
    if (isNew) FindRoom()->OnJoinRoom_Listener(room, slot, shouldUpdateRoomCard);
    else FindRoom()->OnWrestlerChange_Listener(room, slot);
    if (currentOpenPart != FBLobbyPart::RoomDetail) return;
    if (isNew && room->isGlobal && Rooms().IsPlayerSlot(slot)) return ShowRoomDetailPart(room);
    if (!Rooms().IsShown(room->Id)) return;
    if (isNew) roomDetail->OnJoinRoom_Listener(slot);
    else roomDetail->OnMemberChange_Listener(slot);
}

void FBLobbyUI_R53::OnRoomMemberLeave_Listener(
    const Room& room, const std::string& userId, const Slot& slot, bool bossDiffChanged, const Slot& newLeader)
{
    FindRoom()->OnRoomMemberLeave_Listener(room, slot, newLeader);
    if (!Rooms().IsShown(room->Id)) return;
    if (room->slotsData.empty() || userId == FBLobbyManager_R53::userID()) ShowFindRoomPart();
    else roomDetail->OnRoomMemberLeave_Listener(slot, bossDiffChanged, newLeader);
}

// The player's own end in the room comes with a warning; when that closes, the room does.
void FBLobbyUI_R53::OnKickPlayer_Listener(const Room& room, const Slot& kicked)
{
    FindRoom()->OnRoomMemberLeave_Listener(room, kicked, nullptr);
    if (Rooms().IsShown(room->Id) && !Rooms().IsPlayerSlot(kicked)) roomDetail->OnRoomMemberLeave_Listener(kicked, false, nullptr);
}

void FBLobbyUI_R53::OnRoomDelete_Listener(const std::string& roomId)
{
    const bool wasShown = Rooms().IsShown(roomId);
    FindRoom()->UpdateRoomCards();
    if (wasShown) ShowFindRoomPart();
}

void FBLobbyUI_R53::OnRoomModeChanged(const Room& room)
{
    FindRoom()->UpdateRoomCards();
    if (!Rooms().IsShown(room->Id)) return;
    if (Rooms().IsPlayerJoinedRoom(room)) ShowRoomDetailPart(room);
    else ShowFindRoomPart();
}

void FBLobbyUI_R53::ChangeRoomModeFaction_Listener(const Room& room, bool keepRoom, bool isKicked)
{
    FindRoom()->UpdateRoomCards();
    if (!Rooms().IsShown(room->Id) || isKicked) return; // who was thrown out is told so first
    if (keepRoom) ShowRoomDetailPart(room);
    else ShowFindRoomPart();
}

void FBLobbyUI_R53::Matchmaking_Listener(const Room& room)
{
    if (Rooms().IsShown(room->Id)) roomDetail->Matchmaking_Listener();
}
