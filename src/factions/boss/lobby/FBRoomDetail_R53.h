#pragma once
#include "engine/core/List.h"
#include "engine/scene/Component.h"
#include "factions/boss/lobby/FBLobbyManager_R53.h"

class CanvasGroup;
class ConsumableTileScript;
class FBLobbyUI_R53;
class FBRoomDetailSlot_R53;
class FBRoomSlide_R53;
class FBRoomSlideViewMyStat_R53;
class SlidePages;
class TimerScript_R53;

// One room of the boss lobby: its boss, its four places, and what the player can do there as a visitor, a member or the leader. What
// the buttons do stands in FBRoomDetailActions.cpp.
class FBRoomDetail_R53 : public Component {
    COMPONENT(FBRoomDetail_R53, Component)
public:
    using Room = FBLobbyManager_R53::Room;
    using Slot = FBLobbyManager_R53::Slot;
    ENUM_IN_CLASS(Slide, ViewMyStat = 0, BossAbility, ScoutingBoost)

    void Show(const Room& room);

    // ---- What happens in the room
    void OnJoinRoom_Listener(const Slot& slot);
    void OnMemberChange_Listener(const Slot& slot); // he is ready, or another superstar, or stronger
    void OnRoomMemberLeave_Listener(const Slot& slot, bool bossDiffChanged, const Slot& newLeader); // slots may be none
    void Matchmaking_Listener() { ShowDynamicPart(); }
    void OnStartBattleSuccess() { ShowDynamicPart(); }

    void OnClickJoin();
    void OnClickReplaceWrestler();
    void OnClickManageWrestler();
    void OnConfirmInvitePlayers(const List<std::string>& userIds);
    void WrestlerSelectCallback(const Ptr<WrestlerItem>& superstar, bool isJoiningRoom);

    void OnEnabled() override;

    Room roomData;
    Ref<FBLobbyUI_R53> lobbyUI;

private:
    void ShowStaticPart();        // the boss
    void ShowDynamicPart();       // members and buttons
    void UpdateBossDiffWarning(); // tells who joins that this boss is too much for him
    void UpdateBottomUI();
    void UpdateInviteTimer();
    void DisplayEquippedConsumables();
    bool IsBossTooHard() const;
    void Explain(const Ref<SceneObject>& target, const std::string& text) const;
    void OnBattlePhaseOver();
    void ShowInviteList(const char* kind, const List<std::string>& userIds);

    // ---- FBRoomDetailActions
    void OnClickReady();
    void OnClickUnready();
    void OnClickLeave();
    void OnClickStart();
    void OnClickInvitePlayer();
    void OnClickGlobalRoom();
    void OnClickGlobalRoomTooltip();
    void OnClickConsumables();
    void OnClickBossDiffButton();
    void OnClickOTRTooltip();

    bool m_wasJoined = false, m_canInvite = false, m_canStart = false;

    // ---- Parts of the template
    List<Ref<FBRoomSlide_R53>> m_Slides; // by Slide
    Ref<FBRoomSlideViewMyStat_R53> viewMyStatSlide;
    Ref<SlidePages> firstSlidePagination;
    Ref<SceneObject> m_RewardTooltip_tran, bossDiffWarningIcon;
    List<Ref<FBRoomDetailSlot_R53>> slots;
    Ref<SceneObject> foot, m_Readybtn_go, m_Unreadybtn_go, m_Leavebtn_go, startButtonPart, inviteButtonPart;
    Ref<CanvasGroup> startButtonLook, inviteButtonLook; // pale: not now
    Ref<SceneObject> m_GlobalRoomPart, m_GlobalActive_go;
    Ref<TimerScript_R53> m_InviteTimer, battlePhaseTimer;
    Ref<SceneObject> m_ConsumablePart, lockedConsumableUI, consumableEmptyPrompt;
    List<Ref<ConsumableTileScript>> consumableTiles;
    Ref<SceneObject> chatBtn;
};
