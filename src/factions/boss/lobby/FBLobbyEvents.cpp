// FBLobbyManager_R53: what the lobby's server tells. Of rooms that are not known here, only new ones count.
#include "app/profile/PlayerInfoScript.h"
#include "battle/session/BattleConnectionManager_R50.h"
#include "core/TFUtils.h"
#include "core/ZQXLocalization.h"
#include "data/MiscParams.h"
#include "engine/core/Guard.h"
#include "engine/core/Json.h"
#include "events/returning/RCManager_R55.h"
#include "factions/boss/BossEventManager.h"
#include "factions/boss/BossItem.h"
#include "factions/boss/FBLineupManager_R53.h"
#include "factions/boss/lobby/BossLobbyReports.h"
#include "factions/boss/lobby/FBLobbyManager_R53.h"
#include "factions/boss/lobby/FBLobbySocketManager.h"
#include "factions/boss/lobby/FBLobbyUI_R53.h"
#include "factions/boss/lobby/FBPlayerJoinRoomBadge_R55.h"
#include "net/ICMPMessageType.h"
#include "ui/popups/WarningPopup_R53.h"
#include "ui/stack/ScreenInfo.h"
#include "ui/stack/UIManager.h"

// Null while there is no manager or it has no badge, so callers test it at each use.
static Ptr<FBPlayerJoinRoomBadge_R55> Badge()
{
    return BossEventManager::Instance() ? BossEventManager::Instance()->playerJoinRoomBadge : nullptr;
}

// Guards each room by itself, so that trouble in reading one doesn't cost the others. Anything but
// a map gives an empty result, and entries that are not maps are skipped.
static Map<std::string, Ptr<FBRoomData_R53>> ReadRooms(const Value& rooms)
{
    Map<std::string, Ptr<FBRoomData_R53>> read;
    if (rooms.IsMap())
        for (const auto& [id, room] : rooms.Map())
            if (room.IsMap()) Guarded("a room of the boss lobby", [&] { read.Set(id, FBRoomData_R53::Read(room)); });
    return read;
}

// ---- All rooms

void FBLobbyManager_R53::GetLobbyData_SuccessCallback(const Value& news)
{
    // The old rooms are emptied and the superstars released before the new list is read. The loop
    // below then lends and marks the superstar again if the player still waits in a room.
    ClearRooms();
    rooms = ReadRooms(news);
    // Besides filtering, this pass gives each room its boss and forgets a started room that is
    // listed as no longer in a match. Rooms without a boss of the current event are dropped, and
    // so are global rooms that the player isn't in.
    rooms.RemoveIf([&](const std::string& id, const Room& room) {
        if (!room->isInMatch && id == startedRoomID) startedRoomID.clear();
        room->bossItem = GetBossItem(room->bossDifficulty);
        return !room->bossItem || (room->isGlobal && !IsPlayerJoinedRoom(room));
    });
    for (const auto& [id, room] : rooms) {
        room->SortSlots();
        const Slot own = GetPlayerSlot(room);
        if (!own) continue;
        // A superstar is held only while the room waits. Once its match has begun he is released,
        // and neither the line-up nor readyRoomId is taken from this room.
        if (room->isInMatch) {
            ReleaseSuperstars();
            continue;
        }
        SetCurrentPlayerWrestler(room);
        // Restores the ready mark from the server's slots, for example after a restart. The leader
        // is left out, though he may count as ready too.
        if (own->isReady && !own->isLeader) readyRoomId = id;
    }
    // ClearRooms leaves readyRoomId alone, so an id from before this answer may name a room that
    // has gone.
    if (!rooms.Contains(readyRoomId)) readyRoomId.clear();
    SortRoomCard();
    // Has to follow the filling of rooms, because it keeps only the counts of rooms in which the
    // player is found.
    LoadTotalChatMessageFromCache();
    if (const auto badge = Badge()) badge->OnGetLobbyData();
    onLobbyLoaded();
}

// ---- One room

void FBLobbyManager_R53::OnRoomCreated_Listener(const Value& news)
{
    Room created;
    for (const auto& [id, made] : ReadRooms(news)) {
        const Ptr<BossItem> boss = GetBossItem(made->bossDifficulty);
        if (!boss) continue;
        // Get falls back to the room just read, so equal pointers mean that it is new. A known
        // room is cloned into instead of replaced, so that screens holding it see the change. If
        // the news has several rooms, the last one with a boss is announced below.
        created = rooms.Get(id, made);
        if (created != made) created->Clone(*made);
        created->bossItem = boss;
        rooms.Set(id, created);
        const Slot own = GetPlayerSlot(created);
        if (!own) continue;
        SetCurrentPlayerWrestler(created);
        LKAnalyticsManager::TrackFactionBossEvent("lobby_created", *created, *own);
    }
    if (!created) return;
    SortRoomCard();
    if (const auto badge = Badge()) badge->OnRoomCreated(*created);
    onRoomCreated(created);
    // The player needs no toast about a room he is in himself.
    if (!IsPlayerJoinedRoom(created)) ShowNewRoomToast(*created);
}

void FBLobbyManager_R53::OnRoomUpdate_Listener(const Value& news, const std::string& action)
{
    Room updated;
    for (const auto& [id, changed] : ReadRooms(news))
        if (const Room room = GetRoomData(id)) {
            // Copies into the known object, which keeps pointers held elsewhere up to date. Rooms
            // that are not in the list are passed over.
            room->Clone(*changed);
            updated = room;
        }
    if (!updated) return;
    if (IsPlayerJoinedRoom(updated)) HandleMessageResponse(updated->connectUri);
    SortRoomCard();
    if (const auto badge = Badge()) badge->OnRoomUpdate(*updated);
    // An action name that can't be read still reaches the listeners, as Unknown, since the room's
    // data has changed anyway. OnRoomMemberUpdate_Listener stops in that case instead.
    onRoomUpdate(updated, Parse(action, PlayerAction::Unknown));
}

// Of all that could stand there, a room may only tell how far the player's own challenge has come.
void FBLobbyManager_R53::HandleMessageResponse(const std::string& text) const
{
    const Value response = text.empty() ? Value() : Json::Parse(text);
    const Value* messages = response.IsMap() ? response.Find("data") : nullptr;
    if (!messages || !messages->IsList()) return;
    for (const Value& message : messages->List())
        Guarded("a message of a boss room", [&] {
            constexpr int kFields = 6;
            // Six fields are required because index 5 is the highest one read. The count is tested
            // before the type, so that a short message is dropped before its fields are used.
            if (!message.IsList() || message.Count() < kFields || message[0].To<int>() != int(ICMPMessageType::UPDATE_RC_PROGRESS)) return;
            RCManager_R55* const challenge = PlayerInfoScript::Instance()->rcManager;
            // Field 5 must name this player, so progress meant for another member of the room is
            // ignored. Without a manager nothing happens.
            if (challenge && message[1].To<int>() == 0 && message[5].To<std::string>() == userID())
                challenge->UpdateRcProgress(message[2].To<std::string>(), message[4].To<int>(), false);
        });
}

// Applies changed slots to known rooms and then reacts to the action. If the news puts the player
// into a global room not yet listed, that room replaces his old one first, so that the slot loop
// can find it.
void FBLobbyManager_R53::OnRoomMemberUpdate_Listener(const Value& slots, const Value& news, const std::string& actionName)
{
    // The player's room has been joined with that of strangers.
    const Room sent = FBRoomData_R53::Read(news);
    Room previous;
    bool isLeaderOfPrevious = false;
    const bool moves = sent->isGlobal && !rooms.Contains(sent->Id) && IsPlayerJoinedRoom(sent);
    if (moves) {
        // The old room has to be found before the new one is listed, as the player is in both. The
        // pointer keeps it alive after DeleteRoom, with its slots intact, for the report further
        // down.
        previous = GetRoomData(false);
        const Slot own = GetPlayerSlot(previous);
        isLeaderOfPrevious = own && own->isLeader;
        if (previous) DeleteRoom(previous->Id);
        sent->bossItem = GetBossItem(sent->bossDifficulty);
        sent->SortSlots();
        rooms.Set(sent->Id, sent);
    }

    Room room;
    Slot updated;
    if (slots.IsMap())
        for (const auto& [roomId, members] : slots.Map()) {
            const Room known = GetRoomData(roomId);
            if (!known || !members.IsMap()) continue;
            room = known;
            for (const auto& [userId, member] : members.Map()) {
                const Slot changed = FBRoomSlotData_R53::Read(member);
                // Gives the known slot, or the changed one itself if the member is new. Known
                // slots are updated in place and new ones are added. After the loops, room and
                // updated stand for the last slot handled.
                updated = known->slotsData.Get(userId, changed);
                if (updated != changed) updated->Clone(*changed);
                else known->slotsData.Set(userId, changed);
            }
            known->SortSlots();
        }
    // Slots changed above stay changed even if the action is unknown. Only the reactions and the
    // callback are skipped.
    const std::optional<PlayerAction> action = Parse<PlayerAction>(actionName);
    if (!room || !updated || !action) return;
    const bool isOwn = IsPlayerSlot(updated);
    if (*action == PlayerAction::JoinRoom) {
        room->OnPlayerJoinRoom();
        room->serverRegion = sent->serverRegion;
        SortRoomCard();
        if (isOwn) LKAnalyticsManager::TrackFactionBossEvent("player_joined_lobby", *room, *updated);
        // Told only by the one who led the old room, so that its other members don't report the
        // same merger again.
        if (isLeaderOfPrevious) LKAnalyticsManager::TrackFactionBossEvent("lobby_turned_global", *room, *updated, previous.get());
        if (const auto badge = Badge()) badge->OnJoinRoom(*room, *updated, IsShown(room->Id));
    }
    if (IsPlayerJoinedRoom(room)) {
        if (*action == PlayerAction::JoinRoom || *action == PlayerAction::ReplaceWrestler) SetCurrentPlayerWrestler(room);
        if (*action == PlayerAction::JoinRoom) ShowEnoughMembersToast(*room);
        if (*action == PlayerAction::Ready) readyRoomId = room->Id;
        if (*action == PlayerAction::Unready) readyRoomId.clear();
    }
    // The last argument tells listeners that the player himself has come into this room, by
    // joining it or because his old room was merged into it.
    onRoomMemberUpdate(room, updated, *action, moves || (isOwn && *action == PlayerAction::JoinRoom));
}

// Takes a member out, names the new leader if there is one, and follows a change of boss. The chat
// is cleared for the player's own leaving even if the room isn't known here.
void FBLobbyManager_R53::OnRoomMemberLeave_Listener(const Value& news, const std::string& userId, const Value& newLeader)
{
    const Room sent = FBRoomData_R53::Read(news), room = GetRoomData(sent->Id);
    const bool isOwn = userId == userID();
    if (const Ref<FBLobbySocketManager>& socket = FBLobbySocketManager::Instance(); socket && isOwn) {
        socket->ClearChatHistories();
        socket->ClearUnreadChat();
    }
    if (!room) return;
    // Kept after the removal, since the reports and the callback still need to know who left and
    // whether he led.
    const Slot removed = room->slotsData.Get(userId);
    room->slotsData.Remove(userId);
    const Slot leader = newLeader.IsMap() ? room->slotsData.Get(TFUtils::LoadString(newLeader, "ID", "")) : nullptr;
    // A new leader counts as ready at once, whatever his slot said before.
    if (leader) leader->isLeader = leader->isReady = true;

    // Compared before TakeBoss, which overwrites the room's difficulty and would make both sides
    // equal.
    const bool hasOtherBoss = sent->bossDifficulty != room->bossDifficulty;
    // A room goes when nobody is left, or when the player leaves a global one. A faction room with
    // others in it stays in his list. The local pointer lets the code below go on using a deleted
    // room.
    if (room->slotsData.empty() || (room->isGlobal && isOwn)) {
        DeleteRoom(room->Id);
    } else {
        room->serverRegion = sent->serverRegion;
        if (hasOtherBoss) TakeBoss(room, sent->bossDifficulty);
        room->SortSlots();
        SortRoomCard();
    }
    if (isOwn && removed) {
        ReleaseSuperstars();
        // When the leader is the last one out, the room counts as destroyed. In the other cases
        // the player has merely left it.
        const bool isDestroyed = room->slotsData.empty() && removed->isLeader;
        LKAnalyticsManager::TrackFactionBossEvent(isDestroyed ? "lobby_destroyed" : "player_left_lobby", *room, *removed);
        totalChatMessage = 0;
        if (readyRoomId == room->Id) readyRoomId.clear();
    }
    if (const auto badge = Badge()) badge->OnRoomMemberLeave(*room, userId);
    onRoomMemberLeave(room, userId, removed, hasOtherBoss, leader);
}

// The one who leads now may not have got as far as the one before.
void FBLobbyManager_R53::TakeBoss(const Room& room, int difficulty)
{
    room->bossDifficulty = difficulty;
    room->bossItem = GetBossItem(difficulty);
    // By now the new difficulty is stored and bossItem is null. The boss info, the leader's update
    // and the opponent are left as they were.
    if (!room->bossItem) return;
    room->bossInfo = BattleConnectionManager_R50::Instance()->GetBossInfoData(room->bossItem);
    const Slot own = GetPlayerSlot(room);
    if (!own) return;
    // Each member handles this news, but only the new leader calls UpdateRoomData, so the room
    // isn't updated once per member. The opponent is set for whoever is in it.
    if (own->isLeader) UpdateRoomData(room, /*lockInput=*/false);
    SetCurrentOppWrestler(room);
}

// Also used by the search listeners to drop rooms that the player isn't in. A room whose battle he
// is fighting stays listed; otherwise his superstar is released before the screens are told.
void FBLobbyManager_R53::RoomDelete_Listener(const std::string& roomId)
{
    const Room room = GetRoomData(roomId);
    if (!room) return;
    const bool isFoughtIn = room->isInMatch && IsPlayerJoinedRoom(room) && SceneFlowManager::InBattleScene(); // the results need it
    if (isFoughtIn) return;
    if (IsPlayerJoinedRoom(room)) ReleaseSuperstars();
    DeleteRoom(room->Id);
    onRoomDelete(room->Id);
}

// ---- Invitations, and the door

static List<std::string> ReadPlayers(const Value& players)
{
    // A player without UserId still adds an empty id, so the list has as many entries as the one
    // that was sent.
    List<std::string> ids;
    if (players.IsList())
        for (const Value& player : players.List()) ids.Add(TFUtils::LoadString(player, "UserId", ""));
    return ids;
}
void FBLobbyManager_R53::GetAvailablePlayersToInvite_Listener(const Value& players) { onAvailablePlayers(ReadPlayers(players)); }
void FBLobbyManager_R53::GetNotAvailablePlayersToInvite_Listener(const Value& players) { onUnavailablePlayers(ReadPlayers(players)); }

void FBLobbyManager_R53::ReceiveInvite_Listener(const std::string& roomId, const std::string& leaderName, int64_t time)
{
    const Room room = GetRoomData(roomId);
    if (!room) return;
    // Entered before the sorting, because SortRoomCard orders by invitedTime, and a newer
    // invitation goes before an older one.
    room->UpdateInviteUser(userID(), time);
    SortRoomCard();
    onReceiveInvite();
    ShowInvitationToast(*room, leaderName);
}

void FBLobbyManager_R53::UserBlockedInfo_Listener(const std::string& userId, const Value& info)
{
    // One record holds the player's whole ban, whether for a kick or for quitting. It is replaced
    // as a whole, and news about other players is ignored.
    if (userId == userID() && info.IsMap()) userBlockedInfo = UserBlockedInfo::Read(info);
}

void FBLobbyManager_R53::KickPlayer_Listener(const Value& news, const std::string& userId)
{
    const Room sent = FBRoomData_R53::Read(news), room = GetRoomData(sent->Id);
    if (!room) return;
    // Null if the user had no slot here. Region and order are still updated then, but neither
    // toast nor callback follows.
    const Slot kicked = room->slotsData.Get(userId);
    room->slotsData.Remove(userId);
    room->serverRegion = sent->serverRegion;
    SortRoomCard();
    const Slot own = GetPlayerSlot(room);
    // The own slot is looked up after the removal, so the kicked player finds none and sees only
    // his own message below.
    if (kicked && own && own->isLeader) ShowKickedMemberToast(*kicked);
    if (IsPlayerSlot(kicked)) {
        TellKicked(room->Id);
        if (readyRoomId == room->Id) readyRoomId.clear();
        // A global room leaves the list of a player who isn't in it, as it does when all rooms are
        // loaded. A faction room stays, now without his slot.
        if (room->isGlobal) DeleteRoom(room->Id);
        ReleaseSuperstars();
        if (const Ref<FBLineupManager_R53>& lineUp = FBLineupManager_R53::Instance()) lineUp->OnSSUnlockedFromLobby();
        if (const auto badge = Badge()) badge->OnBeingKicked(*room, userId);
    }
    if (kicked) onKickPlayer(room, kicked);
}

// A reason that can't be parsed changes nothing. A known one empties the rooms and closes the
// socket, if there is one.
void FBLobbyManager_R53::OutFaction_Listener(const std::string& reason)
{
    if (!Parse<OutFactionReason>(reason)) return;
    ClearRooms();
    if (const Ref<FBLobbySocketManager>& socket = FBLobbySocketManager::Instance()) socket->Close();
}

// ---- The search for strangers

void FBLobbyManager_R53::ChangeRoomModeGlobal_Listener(const Value& news)
{
    const Room sent = FBRoomData_R53::Read(news), room = GetRoomData(sent->Id);
    if (!room) return;
    // A room that has gone global is no longer offered to those outside it, so for them this works
    // like its deletion.
    if (!IsPlayerJoinedRoom(room)) return RoomDelete_Listener(room->Id);
    room->isGlobal = true;
    room->startFindAt = sent->startFindAt;
    SortRoomCard();
    onChangeRoomModeGlobal(room);
}

void FBLobbyManager_R53::Matchmaking_Listener(const Value& news, const Value& result)
{
    const Room room = GetRoomData(TFUtils::LoadString(news, "Id", ""));
    if (!room) return;
    const Slot own = GetPlayerSlot(room);
    if (!own) return RoomDelete_Listener(room->Id);
    // Goes on only if the player's own room is the host. If he has been moved into another room,
    // OnRoomMemberUpdate_Listener does the work.
    if (!result.IsMap() || TFUtils::LoadString(result, "HostRoomId", "") != room->Id) return;
    room->startFindAt = 0;
    onMatchmaking(room);
    if (own->isLeader) LKAnalyticsManager::TrackFactionBossEvent("lobby_turned_global", *room, *own, room.get());
}

void FBLobbyManager_R53::MatchNotFound_Listener(const Value& news)
{
    const Room room = GetRoomData(TFUtils::LoadString(news, "Id", ""));
    const Slot own = GetPlayerSlot(room);
    // Only the leader answers a failed search. If a popup can't be shown now, the room is
    // disbanded at once and a toast tells him why.
    if (!own || !own->isLeader) return;
    if (CanShowPopup()) return FBLobbyUI_R53::ShowWarningGlobalRoomMatchMakingFail_2(room->bossDifficulty);
    GlobalRoomDisband(/*lockInput=*/false);
    ShowSearchFailedToast("!!R53_GLOBAL_ROOM_TOAST_MMK_FAIL_2");
}

void FBLobbyManager_R53::ChangeRoomModeFaction_Listener(const Value& news, const std::string& reason)
{
    const Room sent = FBRoomData_R53::Read(news);
    const Slot leader = GetLeaderSlot(*sent);
    // The room stays in this faction's list only if its leader belongs to the faction. A room led
    // by a stranger, or by nobody, is removed.
    const bool stays = leader && !IsGlobalSlot(leader);
    Room room = GetRoomData(sent->Id);
    // Those outside the room lost it when it went global, in ChangeRoomModeGlobal_Listener. It is
    // listed again here if it stays and its boss is part of the event.
    if (!room) {
        if (!stays) return;
        sent->bossItem = GetBossItem(sent->bossDifficulty);
        if (!sent->bossItem) return;
        rooms.Set(sent->Id, room = sent);
    }
    // Both are worked out before CloneSlotData overwrites the old slots, after which nobody would
    // seem thrown out. For a room just listed, room and sent are the same object, so isThrownOut
    // is false.
    const bool wasIn = IsPlayerJoinedRoom(room), isThrownOut = wasIn && !IsPlayerJoinedRoom(sent);
    if (stays) {
        room->isGlobal = false;
        room->startFindAt = 0;
        room->serverRegion = sent->serverRegion;
        room->CloneSlotData(*sent);
        room->SortSlots();
        SortRoomCard();
    } else {
        DeleteRoom(room->Id);
    }
    if (isThrownOut) ReleaseSuperstars();
    onChangeRoomModeFaction(room, stays, isThrownOut);
    if (reason == "MatchNotFound" && wasIn) {
        if (CanShowPopup()) FBLobbyUI_R53::ShowWarningGlobalRoomMatchMakingFail_1();
        else ShowSearchFailedToast("!!R53_GLOBAL_ROOM_TOAST_MMK_FAIL_1");
    }
    if (isThrownOut) TellThrownOut(room->Id);
}

void FBLobbyManager_R53::TellThrownOut(const std::string& roomId)
{
    const auto config = New<WarningPopupConfig>();
    config->title = ZQXLocalization::Get("!!R53_NOTIFICATION");
    config->desc = ZQXLocalization::Get("!!R53_KICKED_BY_GLOBAL_ROOM_TOGGLE_OFF");
    config->spriteAlternative = WarningPopup_R53::IconSpriteType::Missing;
    config->buttonLeftConfig = New<WarningPopupButtonConfig>(WarningPopupButtonConfig{
        .text = ZQXLocalization::Get("!!BUTTON_OK"), .spriteAlternative = WarningPopup_R53::ButtonSpriteType::Green});
    // The id is captured by value, because the callback runs when the popup closes, long after
    // this call. Only a player who still looks at that room is led back to the list.
    config->closeScreenCallback = Bind(this, [roomId](FBLobbyManager_R53& self) {
        if (self.IsShown(roomId)) self.onShowRooms();
    });
    UIManager::Instance()->QueuePush("warning_popup_r53", New<ScreenInfo>(ScreenInfo{{"config", config}}));
}
