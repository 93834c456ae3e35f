#pragma once
#include "engine/scene/Component.h"
#include "factions/boss/lobby/FBLobbyManager_R53.h"

class FBRoomDetail_R53;
class LobbySuperstar;
class MentorSlotPrematchScreen_R49;
class Text;
class TimerScript_R53;

// One of the four places in a room of the boss lobby.
class FBRoomDetailSlot_R53 : public Component {
    COMPONENT(FBRoomDetailSlot_R53, Component)
public:
    void Populate(const Ref<FBRoomDetail_R53>& detail, const FBLobbyManager_R53::Slot& slot); // none: a free place
    void UpdateWait(); // for who isn't ready yet: after a while the leader may send him away

    FBLobbyManager_R53::Slot data;

private:
    void ShowEmpty(const FBRoomData_R53& room);
    void ShowMember();

    void OnClickSlot();
    void OnClickJoin();
    void OnClickReplaceWrestler();
    void OnClickManageWrestler();
    void OnClickKick();
    void OnClickKickTimer();
    void OnClickBossBreakerIcon();
    void OnClickNoBreaker();

    Ref<FBRoomDetail_R53> roomDetail;
    std::string m_shownID; // of the player who was here at the last look

    // Parts of the template
    Ref<SceneObject> waitingPart, joinBtn, waitingText, matchMakingGroup;
    Ref<SceneObject> m_FilledPart_go, m_ReadyPart_go, m_Kick_go, m_WrestlerManagePart_go, globalIcon, breakerIcon, noBreaker,
        kickTimerEnded;
    Ref<Text> m_PlayerName_txt;
    Ref<LobbySuperstar> superstar;
    Ref<TimerScript_R53> readyTimer;
    Ref<MentorSlotPrematchScreen_R49> mentorSlotUI;
};
