// FBLobbyManager_R53: what the player does in the lobby, and what he may not.
#include "app/profile/GameStateData.h"
#include "app/profile/LKPlayerData.h"
#include "app/profile/PlayerInfoScript.h"
#include "battle/session/BattleConnectionManager_R50.h"
#include "core/TFUtils.h"
#include "core/ZQXLocalization.h"
#include "data/MiscParams.h"
#include "engine/core/Json.h"
#include "engine/system/Clock.h"
#include "factions/boss/BossBreakerItem.h"
#include "factions/boss/BossEventData.h"
#include "factions/boss/BossEventManager.h"
#include "factions/boss/BossItem.h"
#include "factions/boss/FBLineupManager_R53.h"
#include "factions/boss/lobby/BossLobbyReports.h"
#include "factions/boss/lobby/FBLobbyConnectionController_R53.h"
#include "factions/boss/lobby/FBLobbyManager_R53.h"
#include "factions/boss/lobby/FBLobbySocketManager.h"
#include "factions/boss/lobby/FBLobbyUI_R53.h"
#include "superstars/model/AbilityItem.h"
#include "superstars/model/Trainer.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/rows/SkinVisualData.h"
#include "superstars/rows/SSGroupData.h"
#include "superstars/rows/WrestlerData.h"
#include "ui/popups/Tell.h"

#include <algorithm>

using PlayerAction = FBLobbyManager_R53::PlayerAction;

// ---- What others see of a superstar

static void DescribeSuperstar(FBRoomSlotData_R53& slot, const WrestlerItem& superstar)
{
    slot.ssID = superstar.Form->ID;
    slot.talent = superstar.Talent();
}
static void DescribeSkin(FBRoomSlotData_R53& slot, const WrestlerItem& superstar)
{
    slot.equippedSkinVisualID = superstar.EquipedSkinVisual ? std::string(superstar.EquipedSkinVisual->ID)
                                                            : std::string(superstar.Form->SSGroup()->DefaultSkinVisualID());
}
static void DescribeBreaker(FBRoomSlotData_R53& slot, const WrestlerItem& superstar)
{
    const Ptr<BossBreakerItem>& breaker = superstar.equipedBossBreaker;
    slot.bossbreakerID = breaker ? std::string(breaker->GetID()) : "";
    slot.bossbreakerLevel = breaker ? breaker->Level : 0;
}
static void DescribeTrainers(FBRoomSlotData_R53& slot, const WrestlerItem& superstar)
{
    slot.trainersId.clear();
    for (const Ptr<Trainer>& trainer : superstar.Trainers)
        if (trainer) slot.trainersId.Add(trainer->wrestlerID());
}
static void DescribeMoves(FBRoomSlotData_R53& slot, const WrestlerItem& superstar)
{
    constexpr int kShown = 3;
    DescribeSuperstar(slot, superstar);
    slot.abilitiesId.clear();
    for (const Ptr<AbilityItem>& move : superstar.AbilitySet)
        if (move && slot.abilitiesId.Count() < kShown) slot.abilitiesId.Add(std::string(move->GetID()));
}
static void DescribeAll(FBRoomSlotData_R53& slot, const WrestlerItem& superstar)
{
    for (const auto describe : {DescribeSkin, DescribeBreaker, DescribeTrainers, DescribeMoves}) describe(slot, superstar);
}

// What the battle's server needs of who is ready. He may have looked at other battles since he came into the room.
void FBLobbyManager_R53::DescribeLoadout(const Room& room, FBRoomSlotData_R53& slot)
{
    PlayerInfoScript::State().SetFactionBossBattleMode(true);
    SetCurrentPlayerWrestler(room);
    slot.battleInfo = BattleConnectionManager_R50::Instance()->GetBossModePlayerInfo();
    slot.consumables = GetSelectedConsumablesID();
}

FBLobbyManager_R53::Slot FBLobbyManager_R53::MakeSlot(const WrestlerItem& superstar) const
{
    const Slot slot = New<FBRoomSlotData_R53>(FBRoomSlotData_R53{.ID = userID(),
        .playerName = PlayerInfoScript::Player().Name,
        .factionId = factionID(),
        .highestBossDifficulty = GetHighestBossDiffDefeated(),
        .region = Region});
    DescribeAll(*slot, superstar);
    return slot;
}

// ---- Calls

void FBLobbyManager_R53::Send(std::string_view method, ValueList arguments, PlayerAction action, bool lockInput, Callback<> onSuccess)
{
    if (const Ref<FBLobbySocketManager>& socket = FBLobbySocketManager::Instance())
        socket->Call(method, std::move(arguments), action, lockInput, std::move(onSuccess));
}

void FBLobbyManager_R53::OnPlayerAction_Callback(const Result& result, PlayerAction action, const Callback<>& onSuccess)
{
    const bool isStart =
        action == PlayerAction::StartBattle || action == PlayerAction::StartBattleNoMin || action == PlayerAction::StartBattleLocal;
    if (!result.Success) {
        if (isStart) startedRoomID.clear();
        return HandleUnsuccessClientAction(result, action);
    }
    if (const Room started = isStart ? GetStartedRoomData() : nullptr) started->isInMatch = true;
    if (action == PlayerAction::LeaveRoom) ReleaseSuperstars();
    if (action == PlayerAction::InvitePlayers) OnPlayersInvited(Json::Parse(result.Result));
    onSuccess();
}

void FBLobbyManager_R53::OnPlayerAction_ErrorCallback(PlayerAction action)
{
    if (action == PlayerAction::StartBattle || action == PlayerAction::StartBattleNoMin || action == PlayerAction::StartBattleLocal)
        startedRoomID.clear();
    if (const Ref<FBLobbySocketManager>& socket = FBLobbySocketManager::Instance()) socket->ShowConnectionError(action);
}

// ---- The time to fight

bool FBLobbyManager_R53::IsLocked(PlayerAction action)
{
    if (CanAccessBattleFeature()) return false;
    OnBattlePhaseLocked(/*showPopupWarning=*/true, action);
    return true;
}

void FBLobbyManager_R53::OnBattlePhaseLocked(bool showPopupWarning, PlayerAction action)
{
    ClearRooms();
    if (const Ref<FBLobbySocketManager>& socket = FBLobbySocketManager::Instance()) socket->Close();
    if (!showPopupWarning) return;
    FBLobbyUI_R53::ShowWarningLockBossBattleFeature();
    TrackLocked(action);
}

// Whoever waits in a room waits in vain, and may fight elsewhere again. A battle that has begun goes on, and needs its room.
void FBLobbyManager_R53::OnBattlePhaseEnd()
{
    if (!GetRoomData(/*inMatch=*/true)) OnBattlePhaseLocked(/*showPopupWarning=*/false, PlayerAction::Unknown);
}

// ---- Into a room, and out of it

bool FBLobbyManager_R53::CanCreateRoom()
{
    if (IsLocked(PlayerAction::CreateRoom)) return false;
    if (IsAbandoned()) return FBLobbyUI_R53::ShowWarningAbandoned(), false;
    if (IsPlayerJoinedRoom()) return Refuse(PlayerAction::CreateRoom, MessageCode::ALREADY_JOINED_ROOM);
    if (IsFactionRoomReachLimitation()) return Refuse(PlayerAction::CreateRoom, MessageCode::EXCEED_FACTION_ROOM_LIMIT);
    return HasLineUp("!!R53_LINE_SET_WARNING_DESC_CREATE");
}

bool FBLobbyManager_R53::HasLineUp(std::string_view warning)
{
    const Ref<FBLineupManager_R53>& lineUp = FBLineupManager_R53::Instance();
    if (lineUp && lineUp->IsPlayerSetLineUp()) return true;
    FBLobbyUI_R53::ShowWarningSetLineUp(ZQXLocalization::Get(warning));
    return false;
}

void FBLobbyManager_R53::CreateRoom(int difficulty, const Ptr<WrestlerItem>& superstar)
{
    if (!superstar || !CanCreateRoom()) return;
    const Ptr<BossItem> boss = GetBossItem(difficulty);
    if (!boss) return;
    const FBRoomData_R53 room{.bossDifficulty = difficulty,
        .createdTime = TFUtils::EpochTime(),
        .bossInfo = BattleConnectionManager_R50::Instance()->GetBossInfoData(boss),
        .eventId = BossEventManager::Instance()->currentBossEvent->ID};
    const Slot own = MakeSlot(*superstar);
    own->isLeader = own->isReady = true;
    Send("CreateRoom", {room.Write(), own->Write()}, PlayerAction::CreateRoom, true);
}

bool FBLobbyManager_R53::CanJoinRoom(const Room& room)
{
    constexpr PlayerAction kJoin = PlayerAction::JoinRoom;
    if (IsLocked(kJoin)) return false;
    if (IsAbandoned()) return FBLobbyUI_R53::ShowWarningAbandoned(), false;
    if (IsRoomKicked(*room)) return Refuse(kJoin, MessageCode::ROOM_KICKED);
    if (IsBlockByKicked()) return Refuse(kJoin, MessageCode::KICKED_WAITING_TIME, std::to_string(userBlockedInfo.UnlockTime));
    if (room->isInMatch) return Refuse(kJoin, MessageCode::ROOM_IN_MATCH);
    if (room->isGlobal) return Refuse(kJoin, MessageCode::FACTION_MEMBER_CANT_JOIN_GLOBAL_LOBBY);
    if (IsPlayerJoinedRoom()) return Refuse(kJoin, MessageCode::ALREADY_JOINED_ROOM);
    return HasLineUp("!!R53_LINE_SET_WARNING_DESC_JOIN");
}

void FBLobbyManager_R53::JoinRoom(const Room& room, const Ptr<WrestlerItem>& superstar)
{
    if (!room || !superstar || !CanJoinRoom(room)) return;
    const Slot own = MakeSlot(*superstar);
    own->isLeader = room->slotsData.empty();
    own->joinTime = TFUtils::EpochTime();
    Send("JoinRoom", {room->Id, own->Write()}, PlayerAction::JoinRoom, true);
}

void FBLobbyManager_R53::LeaveRoom(const Room& room)
{
    if (!room || IsLocked(PlayerAction::LeaveRoom)) return;
    if (room->isInMatch || startedRoomID == room->Id) Refuse(PlayerAction::LeaveRoom, MessageCode::ROOM_IN_MATCH);
    else if (!IsPlayerJoinedRoom(room)) Refuse(PlayerAction::LeaveRoom, MessageCode::NOT_JOINED_ROOM);
    else Send("LeaveRoom", {room->Id}, PlayerAction::LeaveRoom, true);
}

// ---- Towards the battle

bool FBLobbyManager_R53::CanStartBattle(const Room& room)
{
    constexpr PlayerAction kStart = PlayerAction::StartBattle;
    if (IsLocked(kStart) || room->isInMatch || startedRoomID == room->Id) return false;
    const Slot own = GetPlayerSlot(room);
    if (!own || !own->isLeader) return Refuse(kStart, MessageCode::REQUIRE_LEADER);
    const auto ready = std::ranges::count_if(room->slotsData, [](const auto& entry) { return entry.value->isReady; });
    return ready >= MiscParams::Instance().FBMemberReadyRequirement || Refuse(kStart, MessageCode::LOBBY_MIN_PLAYERS);
}

void FBLobbyManager_R53::Start(const Room& room, PlayerAction action)
{
    if (!room || !CanStartBattle(room)) return;
    startedRoomID = room->Id;
    const Slot own = GetPlayerSlot(room);
    DescribeLoadout(room, *own);
    if (BattleConnectionManager_R50::Instance()->GetIsUsingLocalServer())
        return FBLobbyConnectionController_R53::Instance()->OnClickStartBattleR53();
    if (const Ref<FBLobbySocketManager>& socket = FBLobbySocketManager::Instance()) socket->battleStartTime = Clock::Real();
    Send(NameOf(action), {own->Write()}, action, true);
}
void FBLobbyManager_R53::StartBattle(const Room& room) { Start(room, PlayerAction::StartBattle); }
void FBLobbyManager_R53::StartBattleNoMin(const Room& room) { Start(room, PlayerAction::StartBattleNoMin); }

void FBLobbyManager_R53::SendUpdate(const Slot& copy, PlayerAction action, bool lockInput, Callback<> onSuccess)
{
    Send("UpdatePersonalData", {copy->Write(), NameOf(action)}, action, lockInput, std::move(onSuccess));
}

void FBLobbyManager_R53::PlayerReady(const Room& room)
{
    if (!room || IsLocked(PlayerAction::Ready)) return;
    if (room->isInMatch) return void(Refuse(PlayerAction::Ready, MessageCode::ROOM_IN_MATCH));
    const Slot own = GetPlayerSlot(room);
    if (!own || own->isLeader || own->isReady) return;
    const Slot copy = own->Copy();
    copy->isReady = true;
    DescribeLoadout(room, *copy);
    SendUpdate(copy, PlayerAction::Ready, true);
}

void FBLobbyManager_R53::PlayerUnready(const Room& room, bool lockInput, Callback<> onSuccess)
{
    const Slot own = GetPlayerSlot(room);
    if (!own || IsLocked(PlayerAction::Unready)) return;
    if (room->isInMatch) return void(Refuse(PlayerAction::Unready, MessageCode::ROOM_IN_MATCH));
    if (own->isLeader || !own->isReady) return onSuccess();
    const Slot copy = own->Copy();
    copy->isReady = false;
    SendUpdate(copy, PlayerAction::Unready, lockInput, std::move(onSuccess));
}

// ---- The superstar in the room

static bool IsSameGroup(const Ptr<WrestlerItem>& one, const Ptr<WrestlerItem>& other)
{
    return one && other && one->Form && other->Form && one->Form->GroupID() == other->Form->GroupID();
}

void FBLobbyManager_R53::PlayerReplaceWrestler(const Slot& slot, const Ptr<WrestlerItem>& superstar)
{
    if (IsLocked(PlayerAction::ReplaceWrestler) || !slot || !superstar || IsSameGroup(GetJoinedWrestler(slot), superstar)) return;
    const Slot copy = slot->Copy();
    DescribeAll(*copy, *superstar);
    copy->isReady = copy->isLeader;
    SendUpdate(copy, PlayerAction::ReplaceWrestler, true);
}

// Whoever waits in a room is seen by the others as he is now.
void FBLobbyManager_R53::UpdateJoined(
    const Ptr<WrestlerItem>& superstar, PlayerAction action, void (*describe)(FBRoomSlotData_R53&, const WrestlerItem&))
{
    const Slot own = CanAccessBattleFeature() ? GetPlayerSlot(GetRoomData(false)) : nullptr;
    if (!own || !IsSameGroup(GetJoinedWrestler(own), superstar)) return;
    const Slot copy = own->Copy();
    describe(*copy, *superstar);
    SendUpdate(copy, action);
}

void FBLobbyManager_R53::WrestlerEquipBossbreaker(const Ptr<WrestlerItem>& superstar)
{
    if (superstar && superstar->equipedBossBreaker) UpdateJoined(superstar, PlayerAction::WrestlerEquipBossbreaker, DescribeBreaker);
}
void FBLobbyManager_R53::WrestlerUpgradeBossBreaker(const Ptr<WrestlerItem>& superstar)
{
    if (superstar && superstar->equipedBossBreaker) UpdateJoined(superstar, PlayerAction::WrestlerUpgradeBossBreaker, DescribeBreaker);
}
void FBLobbyManager_R53::WrestlerUpgrade(const Ptr<WrestlerItem>& superstar)
{
    UpdateJoined(superstar, PlayerAction::WrestlerUpgrade, DescribeSuperstar);
}
void FBLobbyManager_R53::WrestlerAssignMove(const Ptr<WrestlerItem>& superstar)
{
    UpdateJoined(superstar, PlayerAction::WrestlerAssignMove, DescribeMoves);
}
void FBLobbyManager_R53::WrestlerUpdateTrainer(const std::string& superstarId)
{
    UpdateJoined(GetPlayerWrestler(superstarId), PlayerAction::WrestlerUpdateTrainer, DescribeTrainers);
}
void FBLobbyManager_R53::WrestlerEquipSkin(const Ptr<WrestlerItem>& superstar)
{
    const Slot own = GetPlayerSlot(GetRoomData(false));
    const bool isKnown = own && superstar && superstar->EquipedSkinVisual && superstar->EquipedSkinVisual->ID == own->equippedSkinVisualID;
    if (!isKnown) UpdateJoined(superstar, PlayerAction::WrestlerEquipSkin, DescribeSkin);
}
void FBLobbyManager_R53::OnGoToWrestlerManageScreen(const Ptr<WrestlerItem>& superstar)
{
    const Room room = GetRoomData(false);
    if (room && IsSameGroup(GetJoinedWrestler(room), superstar)) PlayerUnready(room, /*lockInput=*/false);
}

// ---- What only the leader does

bool FBLobbyManager_R53::CanKickPlayer(const Room& room, const Slot& member)
{
    constexpr PlayerAction kKick = PlayerAction::KickPlayer;
    if (!room || !member || IsLocked(kKick)) return false;
    if (room->isInMatch) return Refuse(kKick, MessageCode::ROOM_IN_MATCH);
    if (member->isReady) return Refuse(kKick, MessageCode::CANT_KICK_READY_PLAYER);
    const Slot own = GetPlayerSlot(room);
    if (!own || !own->isLeader) return Refuse(kKick, MessageCode::REQUIRE_LEADER);
    return TFUtils::EpochTime() >= member->joinTime + MiscParams::Instance().FBTimeToKickMember;
}
void FBLobbyManager_R53::KickPlayer(const Room& room, const Slot& member)
{
    if (CanKickPlayer(room, member)) Send("KickPlayer", {member->ID}, PlayerAction::KickPlayer, true);
}

bool FBLobbyManager_R53::CanSendInvitePlayer(const Room& room, bool forTimer)
{
    constexpr PlayerAction kInvite = PlayerAction::InvitePlayers;
    if (!room || (forTimer ? !CanAccessBattleFeature() : IsLocked(kInvite))) return false;
    const Slot own = GetPlayerSlot(room);
    const int refusal = room->isInMatch          ? MessageCode::ROOM_IN_MATCH
                        : room->isGlobal         ? MessageCode::INVITE_GLOBAL_ROOM
                        : !own || !own->isLeader ? MessageCode::REQUIRE_LEADER
                                                 : 0;
    if (refusal != 0) return !forTimer && Refuse(kInvite, refusal);
    return TFUtils::EpochTime() >= room->leaderLastInviteTime + MiscParams::Instance().FBLeaderInviteTimeInSeconds;
}
void FBLobbyManager_R53::GetAvailablePlayersToInvite(const Room& room)
{
    if (CanSendInvitePlayer(room, false)) Send("GetAvailablePlayers", {}, PlayerAction::GetAvailablePlayersToInvite, true);
}
void FBLobbyManager_R53::GetNotAvailablePlayersToInvite(const Room& room)
{
    if (CanSendInvitePlayer(room, false)) Send("GetUnavailablePlayers", {}, PlayerAction::GetNotAvailablePlayersToInvite, true);
}
void FBLobbyManager_R53::InvitePlayers(const Room& room, const List<std::string>& userIds)
{
    if (!CanSendInvitePlayer(room, false)) return;
    ValueList ids;
    for (const std::string& id : userIds) ids.Add(id);
    Send("InvitePlayers", {Value(ids)}, PlayerAction::InvitePlayers, true);
}
void FBLobbyManager_R53::OnPlayersInvited(const Value& news)
{
    if (const Room room = news.IsMap() ? GetRoomData(TFUtils::LoadString(news, "Id", "")) : nullptr) {
        room->Clone(*FBRoomData_R53::Read(news));
        onInvited(room);
    }
    Toast("!!R55_FB_INVITED_MEMBERS_TOAST");
}

bool FBLobbyManager_R53::CanChangeRoomMode(const Room& room, bool makeGlobal)
{
    if (!room) return false;
    if (room->isInMatch) return Refuse(PlayerAction::ChangeRoomMode, MessageCode::ROOM_IN_MATCH);
    if (room->isGlobal == makeGlobal) return false;
    if (makeGlobal && room->bossDifficulty >= MiscParams::Instance().LockGlobalBossLevel)
        return Refuse(PlayerAction::ChangeRoomMode, MessageCode::CANT_CHANGE_TO_GLOBAL);
    const Slot own = GetPlayerSlot(room);
    return own && own->isLeader;
}
void FBLobbyManager_R53::ChangeRoomMode(const Room& room, bool makeGlobal)
{
    if (CanChangeRoomMode(room, makeGlobal)) Send("ChangeRoomMode", {}, PlayerAction::ChangeRoomMode, true);
}
void FBLobbyManager_R53::UpdateRoomData(const Room& room, bool lockInput)
{
    if (room) Send("UpdateRoomData", {room->Write()}, PlayerAction::ChangeRoomMode, lockInput);
}
void FBLobbyManager_R53::GlobalRoomDisband(bool lockInput)
{
    const Room room = GetRoomData(false);
    if (const Slot own = GetPlayerSlot(room); own && own->isLeader)
        LKAnalyticsManager::TrackFactionBossEvent("lobby_destroyed", *room, *own);
    Send("RoomDisband", {}, PlayerAction::GlobalRoomDisband, lockInput);
}
void FBLobbyManager_R53::CountinueFindGlobalRoom() { Send("CountinueFindGlobalLobby", {}, PlayerAction::CountinueFindGlobalRoom, false); }
