#pragma once
#include "core/Singleton.h"
#include "engine/core/Enum.h"
#include "engine/core/Event.h"
#include "factions/boss/lobby/FBRoomData_R53.h"
#include "superstars/Forward.h"

#include <array>

// The lobby in which players gather against the faction boss: its rooms, and what the player does in them.
//
// Whatever the player does goes to the lobby's server, and becomes true when the server tells it back. Screens listen to the events
// below. Rooms and slots change in place, so that screens may keep them; only `onLobbyLoaded` replaces them all.
//
//     Follow(this, lobby->onRoomCreated, &FBLobbyUI_R53::OnRoomCreated_Listener); // in OnEnabled
class FBLobbyManager_R53 : public Singleton<FBLobbyManager_R53> {
    COMPONENT(FBLobbyManager_R53, Singleton<FBLobbyManager_R53>)
public:
    using Room = Ptr<FBRoomData_R53>;
    using Slot = Ptr<FBRoomSlotData_R53>;
    using Result = FBLobbyResultModel;

    static constexpr std::string_view DEEP_LINK_URL = "larkspur://dat.Action.faction_boss/"; // then "ROOM/KIND"
    static constexpr int max_slot_per_lobby = FBRoomData_R53::kSlots;
    // The server knows them by name.
    ENUM_IN_CLASS(PlayerAction, GetLobbyData = 0, CreateRoom, JoinRoom, LeaveRoom, StartBattle, StartBattleLocal, StartBattleNoMin, Ready,
        Unready, ReplaceWrestler, GoToManageScreen, GetAvailablePlayersToInvite, GetNotAvailablePlayersToInvite, InvitePlayers,
        WrestlerEquipBossbreaker, WrestlerUpgradeBossBreaker, WrestlerUpgrade, WrestlerEquipSkin, WrestlerUpdateTrainer, WrestlerAssignMove,
        KickPlayer, ChangeRoomMode, GlobalRoomDisband, CountinueFindGlobalRoom, SendChat, ConnectionError, Unknown)
    ENUM_IN_CLASS(OutFactionReason, Kick = 0, Leave)
    class ResetBossDiffDefeteadWarning; // ResetBossDiffDefeated_R55.h

    // ---- What screens hear

    Event<> onLobbyLoaded; // all rooms are new
    Event<const Room&> onRoomCreated;
    Event<const Room&, PlayerAction> onRoomUpdate;
    // The slot that has changed; whether the player has come into this room from elsewhere, so that all cards are to be drawn again.
    Event<const Room&, const Slot&, PlayerAction, bool> onRoomMemberUpdate;
    // Who has left, his slot, whether the room has another boss now, and the new leader. Both slots may be none.
    Event<const Room&, const std::string&, const Slot&, bool, const Slot&> onRoomMemberLeave;
    Event<const Room&, const Slot&> onKickPlayer;
    Event<> onReceiveInvite;                // the order of rooms has changed
    Event<const std::string&> onRoomDelete; // a room's id
    Event<const Room&> onChangeRoomModeGlobal, onMatchmaking;
    Event<const Room&, bool, bool> onChangeRoomModeFaction; // whether the room is still there, whether the player was thrown out
    Event<const Room&> onInvited;                           // the leader has, and has to wait until the next time
    Event<const List<std::string>&> onAvailablePlayers, onUnavailablePlayers; // ids; the answer to the two questions below
    Event<> onShowRooms;                                                      // the room that is looked at is none to stay in

    // The room whose detail the player looks at; kept by the panel, empty while anything else is shown.
    std::string shownRoomID;
    bool IsShown(std::string_view roomId) const { return !roomId.empty() && shownRoomID == roomId; }

    // ---- Rooms

    Map<std::string, Room> rooms; // by id, in the order in which they are shown

    Room GetRoomData(std::string_view roomId) const; // may be none, as all that follow
    Room GetRoomData(bool inMatch) const;            // the player's
    Room GetStartedRoomData() const;                 // whose battle runs or is about to begin
    Slot GetPlayerSlot(const FBRoomData_R53& room) const;
    Slot GetPlayerSlot(const Room& room) const { return room ? GetPlayerSlot(*room) : nullptr; }
    Slot GetLeaderSlot(const FBRoomData_R53& room) const;
    bool IsPlayerSlot(const Slot& slot) const { return slot && slot->ID == userID(); }
    bool IsGlobalSlot(const Slot& slot) const { return slot && slot->factionId != factionID(); } // of another faction
    bool IsPlayerJoinedRoom() const { return bool(GetRoomData(false)); }                         // and waits there for its battle
    bool IsPlayerJoinedRoom(const Room& room) const { return bool(GetPlayerSlot(room)); }
    int GetRoomCount() const; // of the faction's own
    bool IsFactionRoomReachLimitation() const;
    static bool IsMatchMaking(const FBRoomData_R53& room) { return room.isGlobal && room.startFindAt != 0; }
    static bool IsMatchMakingFinished(const FBRoomData_R53& room) { return room.isGlobal && room.startFindAt == 0; }

    // ---- The player

    static std::string userID();
    static std::string factionID();                   // empty without one
    static bool CanAccessBattleFeature();             // the player's faction has unlocked a boss, and it is time to fight
    static Ptr<BossItem> GetBossItem(int difficulty); // of the running event
    static Ptr<WrestlerItem> GetPlayerWrestler(const std::string& superstarId); // the player's own of that group
    Ptr<WrestlerItem> GetJoinedWrestler(const Slot& slot) const { return slot ? GetPlayerWrestler(slot->ssID) : nullptr; }
    Ptr<WrestlerItem> GetJoinedWrestler(const Room& room) const { return GetJoinedWrestler(GetPlayerSlot(room)); }
    static List<std::string> GetSelectedConsumablesID(); // what the player takes into a battle
    int GetHighestBossDiffDefeated() const;
    const std::array<int, 4>& GetHighestBossDiffDefeatedAllSubclass() const { return HighestBossDiff; } // by SuperstarStyleType
    bool IsClaimedOTR(SuperstarStyleType style, int level) const;
    bool IsRoomKicked(const FBRoomData_R53& room) const;
    bool IsBlockByKicked() const;
    bool IsAbandoned() const; // he has left a battle, and has to wait
    int64_t GetAbandonedUnlockTime() const;

    // ---- What the player does. A refusal is explained in a popup.

    void CreateRoom(int difficulty, const Ptr<WrestlerItem>& superstar);
    void JoinRoom(const Room& room, const Ptr<WrestlerItem>& superstar);
    void LeaveRoom(const Room& room);
    void StartBattle(const Room& room);
    void StartBattleNoMin(const Room& room); // however few there are
    void PlayerReady(const Room& room);
    void PlayerUnready(const Room& room, bool lockInput, Callback<> onSuccess = nullptr); // at once for who is not ready
    void PlayerReplaceWrestler(const Slot& slot, const Ptr<WrestlerItem>& superstar);
    void KickPlayer(const Room& room, const Slot& member);
    void GetAvailablePlayersToInvite(const Room& room);
    void GetNotAvailablePlayersToInvite(const Room& room);
    void InvitePlayers(const Room& room, const List<std::string>& userIds);
    void ChangeRoomMode(const Room& room, bool makeGlobal);
    void UpdateRoomData(const Room& room, bool lockInput);
    void GlobalRoomDisband(bool lockInput);
    void CountinueFindGlobalRoom();

    bool CanCreateRoom();
    bool CanJoinRoom(const Room& room);
    bool CanStartBattle(const Room& room);
    bool CanKickPlayer(const Room& room, const Slot& member);
    bool CanSendInvitePlayer(const Room& room, bool forTimer); // a countdown asks without a word
    bool CanChangeRoomMode(const Room& room, bool makeGlobal);
    void OnBattlePhaseLocked(bool showPopupWarning, PlayerAction action); // the time to fight is over: there is no lobby any more
    void OnBattlePhaseEnd();                                              // wherever the player is just now

    // ---- The superstar who waits in a room has changed

    void WrestlerEquipBossbreaker(const Ptr<WrestlerItem>& superstar);
    void WrestlerUpgradeBossBreaker(const Ptr<WrestlerItem>& superstar);
    void WrestlerUpgrade(const Ptr<WrestlerItem>& superstar);
    void WrestlerAssignMove(const Ptr<WrestlerItem>& superstar);
    void WrestlerUpdateTrainer(const std::string& superstarId);
    void WrestlerEquipSkin(const Ptr<WrestlerItem>& superstar);
    void OnGoToWrestlerManageScreen(const Ptr<WrestlerItem>& superstar);

    // ---- Toasts and links

    void OnPlayerTapOnToast(const std::string& url);
    void OnTapInvitationToastInBattle(const std::string& roomId); // asks whether to leave the battle for that room
    void OnQuitBattleConfirm(const std::string& info);            // leaves it; the results then lead to the lobby

    // ---- The battle

    void StartBattleLocal(const Value& place); // tells the room where its battle is
    void EnterStartedRoom(const Room& room);   // as if its battle began
    void CloseStartedRoom(bool notesVictory);  // a victory raises the highest difficulty that the player has beaten
    void OnBattleMissed();                     // its server could not be reached
    static void ReleaseSuperstars();           // nobody waits in a room any more
    std::string battleId;                      // of the last one
    int newBossLevel = 0;                      // that the last victory has opened, until the player hears of it

    // ---- What the lobby's connection brings

    void GetLobbyData_SuccessCallback(const Value& rooms);
    void OnPlayerAction_Callback(const Result& result, PlayerAction action, const Callback<>& onSuccess);
    void OnPlayerAction_ErrorCallback(PlayerAction action);                                                   // no answer will come
    static void TrackConnectionError(PlayerAction action, const std::string& state, const std::string& path); // without state: none
    void OnRoomCreated_Listener(const Value& rooms);
    void OnRoomUpdate_Listener(const Value& rooms, const std::string& action);
    void OnRoomMemberUpdate_Listener(const Value& slots, const Value& room, const std::string& action);
    void OnRoomMemberLeave_Listener(const Value& room, const std::string& userId, const Value& newLeader);
    void OnStartBattle_Listener(const std::string& startData);
    void OnStartBattleLocal_Listener(const std::string& startData);
    void GetAvailablePlayersToInvite_Listener(const Value& players);
    void GetNotAvailablePlayersToInvite_Listener(const Value& players);
    void ReceiveInvite_Listener(const std::string& roomId, const std::string& leaderName, int64_t time);
    void KickPlayer_Listener(const Value& room, const std::string& userId);
    void UserBlockedInfo_Listener(const std::string& userId, const Value& info);
    void RoomDelete_Listener(const std::string& roomId);
    void ChangeRoomModeGlobal_Listener(const Value& room);
    void MatchNotFound_Listener(const Value& room);
    void ChangeRoomModeFaction_Listener(const Value& room, const std::string& reason);
    void Matchmaking_Listener(const Value& room, const Value& result);
    void OutFaction_Listener(const std::string& reason);
    void SaveTotalChatMessage(const std::string& userId);

    void ParseHighestBossDiff(const List<int>& levels);
    void ParseClaimedOTR(const List<int>& levels);
    void ClearOTR() { claimedOTR = {}; }

    std::string Region;
    std::string startedRoomID, readyRoomId; // whose battle begins; in which the player is ready
    int64_t totalChatMessage = 0;           // said by the player in the present room

private:
    // ---- FBLobbyActions
    void Send(std::string_view method, ValueList arguments, PlayerAction action, bool lockInput, Callback<> onSuccess = nullptr);
    bool IsLocked(PlayerAction action);              // says so
    static bool HasLineUp(std::string_view warning); // or else warns
    Slot MakeSlot(const WrestlerItem& superstar) const;
    void Start(const Room& room, PlayerAction action);
    void DescribeLoadout(const Room& room, FBRoomSlotData_R53& slot);
    void SendUpdate(const Slot& copy, PlayerAction action, bool lockInput = false, Callback<> onSuccess = nullptr);
    void UpdateJoined(const Ptr<WrestlerItem>& superstar, PlayerAction action, void (*describe)(FBRoomSlotData_R53&, const WrestlerItem&));
    void OnPlayersInvited(const Value& room);

    // ---- FBLobbyErrors
    bool Refuse(PlayerAction action, int code, const std::string& result = ""); // always false
    void HandleUnsuccessClientAction(const Result& result, PlayerAction action);
    static bool IsValidToSendError(PlayerAction action);
    void TrackError(PlayerAction action, int code) const;
    void TrackLocked(PlayerAction action) const;

    // ---- FBLobbyEvents, FBLobbyToasts
    void HandleMessageResponse(const std::string& messages) const;
    void TakeBoss(const Room& room, int difficulty);
    void TellThrownOut(const std::string& roomId);
    void TellKicked(const std::string& roomId);
    static bool CanShowPopup();
    void ShowNewRoomToast(const FBRoomData_R53& room);
    void ShowEnoughMembersToast(const FBRoomData_R53& room);
    static void ShowInvitationToast(const FBRoomData_R53& room, const std::string& leaderName);
    static void ShowKickedMemberToast(const FBRoomSlotData_R53& member);
    static void ShowSearchFailedToast(std::string_view text);
    void OnTapRoomToast(const std::string& url, const std::string& roomId, bool isNew); // of a new room, or of an invitation
    void OnTapEnoughMemberToStartToast(const std::string& url, const std::string& roomId);
    void LineUpEmptyOnDeepLinkGoToRoom(const std::string& url, const std::string& roomId, bool isNew);

    // ---- FBLobbyBattle
    void EnterBattleMode(const Room& room);
    static void ReportStart();

    void SortRoomCard();
    void DeleteRoom(const std::string& roomId);
    void ClearRooms();
    void SetCurrentPlayerWrestler(const Room& room);
    void SetCurrentOppWrestler(const Room& room);
    void LoadTotalChatMessageFromCache();
    void SetHighestBossDiffDefeated(const FBRoomData_R53& room);

    std::array<int, 4> HighestBossDiff = {}, claimedOTR = {}; // by SuperstarStyleType
    UserBlockedInfo userBlockedInfo;
    int64_t newRoomToastLastShowTime = 0;
};
