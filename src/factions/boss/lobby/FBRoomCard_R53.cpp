#include "factions/boss/lobby/FBRoomCard_R53.h"

#include "app/assets/ZQXResourceManager.h"
#include "core/Follow.h"
#include "core/OptionalFields.h"
#include "core/ZQXLocalization.h"
#include "engine/core/Text.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "factions/boss/BossEventManager.h"
#include "factions/boss/BossItem.h"
#include "factions/boss/lobby/FBFindRoom_R53.h"
#include "factions/boss/lobby/FBLobbyManager_R53.h"
#include "factions/boss/lobby/FBLobbySocketManager.h"
#include "factions/boss/lobby/FBLobbyUI_R53.h"
#include "factions/boss/lobby/FBPlayerJoinRoomBadge_R55.h"
#include "factions/boss/lobby/LobbySuperstar.h"
#include "factions/boss/lobby/RoomPlaces.h"
#include "superstars/model/WrestlerItem.h"
#include "ui/TemplateParts.h"
#include "ui/text/Grouped.h"

DESCRIBE(FBRoomCardSlot_R53)
{
    FIELDS(m_WattingPart_go, m_FilledPart_go, m_LeaderIcon_img, globalIcon, lockedInGlobalRoom, badgeHolder, superstar, m_PlayerName_txt)
}

DESCRIBE(FBRoomCard_R53)
{
    FIELDS(m_BossDiff_txt, bossIcon, m_JoinedPart, m_WattingPart, m_FullPart, m_InMatchPart, m_GlobalPart)
    OPTIONAL_FIELDS(m_ServerRegion_txt, m_LayerInMatch, layerJoined, globalIconJoined, m_InviteBadge_go, newRoomChatBadge, m_OTR_go, slots)
    BUTTONS(OnClickRoomCard, OnClickOTRTooltip)
}

static Ptr<FBPlayerJoinRoomBadge_R55> RoomNews()
{
    const Ref<BossEventManager>& events = BossEventManager::Instance();
    return events ? events->playerJoinRoomBadge : nullptr;
}

void FBRoomCardSlot_R53::Populate(const Ptr<FBRoomSlotData_R53>& slot, const FBRoomData_R53& room)
{
    data = slot;
    Switch(m_WattingPart_go, !slot);
    Switch(m_FilledPart_go, bool(slot));
    Switch(lockedInGlobalRoom, room.isGlobal);
    const Ptr<FBPlayerJoinRoomBadge_R55> news = RoomNews();
    Switch(badgeHolder, news && news->ShouldShowBadgeOnRoomCardSlot(room, slot.get()));
    if (!slot) return;
    Switch(m_LeaderIcon_img, slot->isLeader);
    Switch(globalIcon, FBLobbyManager_R53::Instance()->IsGlobalSlot(slot));
    m_PlayerName_txt->SetText(Text::Literal(slot->playerName));
    superstar->Populate(*slot);
}

// ---- The card

void FBRoomCard_R53::OnEnabled()
{
    if (FBLobbySocketManager::HasInstance()) Follow(this, FBLobbySocketManager::Instance()->onChat, &FBRoomCard_R53::UpdateChatPart);
}

void FBRoomCard_R53::Populate(const Ref<FBFindRoom_R53>& list, const Ptr<FBRoomData_R53>& room)
{
    findRoom = list;
    roomData = room;
    UpdateHead();
    Switch(m_InviteBadge_go, room->IsInvited(FBLobbyManager_R53::userID()));
    RoomPlaces::ShowAll(slots, *room, [&](const Ref<FBRoomCardSlot_R53>& place, const Slot& member) { place->Populate(member, *room); });
    UpdateStatusPart();
    UpdateChatPart();
}

void FBRoomCard_R53::UpdateHead()
{
    const FBRoomData_R53& room = *roomData;
    Write(m_BossDiff_txt, ZQXLocalization::Get("!!R53_ROOM_BOSS_LEVEL") + " " + Grouped(room.bossDifficulty));
    if (const Ptr<WrestlerItem> boss = room.bossItem ? room.bossItem->BaseWrestlerItem() : nullptr)
        ZQXResourceManager::LoadOnDemandLooseTextureToImage(boss->PortraitTextureODL(), bossIcon);
    if (m_ServerRegion_txt && !room.serverRegion.empty())
        Write(m_ServerRegion_txt,
            ZQXLocalization::Get("!!R53_ROOM_SERVER_REGION") + ": " + ZQXLocalization::Get("$$" + ReplaceAll(room.serverRegion, " ", "")));
    Switch(m_ServerRegion_txt, !room.serverRegion.empty());
    Switch(m_OTR_go, room.bossItem && !room.bossItem->Form->Rewards.empty());
}

// ---- What happens in the room

void FBRoomCard_R53::OnJoinRoom_Listener(const Slot& slot)
{
    if (const Ref<FBRoomCardSlot_R53> place = RoomPlaces::Take(slots, *roomData, slot->ID)) place->Populate(slot, *roomData);
    UpdateHead();
    UpdateStatusPart();
}

void FBRoomCard_R53::OnRoomMemberLeave_Listener(const Slot& slot, const Slot& newLeader)
{
    if (const Ref<FBRoomCardSlot_R53> place = slot ? RoomPlaces::Find(slots, slot->ID) : nullptr) {
        RoomPlaces::Move(slots, place, slots.Count());
        place->Populate(nullptr, *roomData);
    }
    if (newLeader) OnJoinRoom_Listener(newLeader);
    UpdateHead();
    UpdateStatusPart();
    UpdateChatPart();
}

void FBRoomCard_R53::OnWrestlerChange_Listener(const Slot& slot)
{
    if (const Ref<FBRoomCardSlot_R53> place = RoomPlaces::Find(slots, slot->ID)) place->Populate(slot, *roomData);
}

void FBRoomCard_R53::UpdateChatPart()
{
    const Ptr<FBPlayerJoinRoomBadge_R55> news = RoomNews();
    Switch(newRoomChatBadge, roomData && news && news->ShouldShowBadgeOnRoomCard(*roomData));
}

void FBRoomCard_R53::UpdateStatusPart()
{
    const bool isJoined = !roomData->isInMatch && FBLobbyManager_R53::Instance()->IsPlayerJoinedRoom(roomData);
    const bool isFull = roomData->status() == FBLobbyStatus::Full;
    const Ref<SceneObject>& state = roomData->isInMatch  ? m_InMatchPart
                                    : isJoined           ? m_JoinedPart
                                    : roomData->isGlobal ? m_GlobalPart
                                    : isFull             ? m_FullPart
                                                         : m_WattingPart;
    for (const Ref<SceneObject>& part : {m_InMatchPart, m_JoinedPart, m_GlobalPart, m_FullPart, m_WattingPart}) Switch(part, part == state);
    Switch(layerJoined, isJoined);
    Switch(globalIconJoined, roomData->isGlobal);
    Switch(m_LayerInMatch, roomData->isInMatch);
}

// The list draws the card again when that has changed it.
void FBRoomCard_R53::OnClickRoomCard() { findRoom->OnClickRoomCard(roomData); }
void FBRoomCard_R53::OnClickOTRTooltip() { findRoom->lobbyUI->ShowOTRTooltip(*roomData, m_OTR_go); }
