#pragma once
#include "engine/core/Enum.h"
#include "engine/scene/Component.h"
#include "factions/boss/lobby/FBLobbyManager_R53.h"
#include "ui/stack/ScreenInfo.h"

class FactionHomeController_r47;
class FBCreateRoom_R53;
class FBFindRoom_R53;
class FBRoomDetail_R53;

ENUM(FBLobbyPart, FindRoom = 0, RoomDetail, CreateRoom)

// The boss lobby in the faction's home: the list of rooms, one room, or the form for a new one. While it is shown it follows what
// happens in the rooms, and tells the part that is open.
class FBLobbyUI_R53 : public Component {
    COMPONENT(FBLobbyUI_R53, Component)
public:
    using Room = FBLobbyManager_R53::Room;
    using Slot = FBLobbyManager_R53::Slot;
    using PlayerAction = FBLobbyManager_R53::PlayerAction;

    // ---- The faction's home shows it

    void Show(); // the part that was open, unless its room is gone
    void Hide();
    void ShowReviewPeriodUI();
    bool ProcessOnClickBack(); // true: the home may go back itself
    bool CanLeave();           // says why not

    // ---- Its parts

    void ShowFindRoomPart();
    void ShowRoomDetailPart(const Room& room);
    void ShowCreateRoomPart();
    Ref<FBFindRoom_R53> FindRoom() { return Make(findRoom, findRoomPrefab); }
    Ref<FBRoomDetail_R53> RoomDetail() { return Make(roomDetail, roomDetailPrefab); }
    Ref<FBCreateRoom_R53> CreateRoom() { return Make(createRoom, createRoomPrefab); }
    // A second press, while a screen is on its way, opens no other.
    static void Enter(const std::string& screen, Ptr<ScreenInfo> info = New<ScreenInfo>());
    void ShowOTRTooltip(const FBRoomData_R53& room, const Ref<SceneObject>& target); // what its boss gives once

    FBLobbyPart currentOpenPart = FBLobbyPart::FindRoom;
    Ref<FactionHomeController_r47> factionHomeScreen;

    // ---- Warnings (FBLobbyWarnings.cpp)

    static void ShowWarningMustReady();
    static void ShowWarningBattleLock();                                    // to whoever waits in a room and would fight elsewhere
    static void ShowWarningAbandoned();                                     // has left a battle
    static void ShowWarningSetLineUp(std::string_view text);                // leads to the line-up
    static void ShowWarningStartBattle();                                   // counts down, and then leads into the battle
    static void ShowDeepLinkGoToRoomError(std::string_view text);           // its button leads to the lobby
    static void ShowWarningLockBossBattleFeature();                         // the time to fight is over
    static void ShowWarningGlobalRoomMatchMakingFail_1();                   // to a member: nobody was found
    static void ShowWarningGlobalRoomMatchMakingFail_2(int bossDifficulty); // to the leader, who chooses how to go on
    static void ShowWarningKicked(const std::string& roomId);

    void OnEnabled() override;
    void OnDisabled() override;

private:
    template <class Part>
    Ref<Part> Make(Ref<Part>& part, const Ref<SceneObject>& pattern);
    void Open(FBLobbyPart part);
    bool MustGetReady() const;
    void ShowConnectLobbySocketUI(bool isConnecting);

    void OnRoomCreated_Listener(const Room& newRoom);
    void OnRoomUpdate_Listener(const Room& room, PlayerAction action);
    void OnRoomMemberUpdate_Listener(const Room& room, const Slot& slot, PlayerAction action, bool shouldUpdateRoomCard);
    void OnRoomMemberLeave_Listener(
        const Room& room, const std::string& userId, const Slot& slot, bool bossDiffChanged, const Slot& newLeader);
    void OnKickPlayer_Listener(const Room& room, const Slot& kicked);
    void OnRoomDelete_Listener(const std::string& roomId);
    void OnRoomModeChanged(const Room& room);
    void ChangeRoomModeFaction_Listener(const Room& room, bool keepRoom, bool isKicked);
    void Matchmaking_Listener(const Room& room);

    // Parts of the template
    Ref<SceneObject> container, connectingPanel, findRoomPrefab, roomDetailPrefab, createRoomPrefab, rewardTooltip;

    Ref<FBFindRoom_R53> findRoom; // each made when it is first needed
    Ref<FBRoomDetail_R53> roomDetail;
    Ref<FBCreateRoom_R53> createRoom;
};
