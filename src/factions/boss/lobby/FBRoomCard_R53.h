#pragma once
#include "engine/core/List.h"
#include "engine/core/Ptr.h"
#include "engine/scene/Component.h"

class FBFindRoom_R53;
class Image;
class LobbySuperstar;
class Text;
struct FBRoomData_R53;
struct FBRoomSlotData_R53;

// One of the four places on the card of a room.
class FBRoomCardSlot_R53 : public Component {
    COMPONENT(FBRoomCardSlot_R53, Component)
public:
    void Populate(const Ptr<FBRoomSlotData_R53>& slot, const FBRoomData_R53& room); // none: a free place
    Ptr<FBRoomSlotData_R53> data;

private:
    Ref<SceneObject> m_WattingPart_go, m_FilledPart_go, m_LeaderIcon_img, globalIcon, lockedInGlobalRoom, badgeHolder;
    Ref<LobbySuperstar> superstar;
    Ref<Text> m_PlayerName_txt;
};

// A room in the list of the boss lobby. A folded card shows its first line only.
class FBRoomCard_R53 : public Component {
    COMPONENT(FBRoomCard_R53, Component)
public:
    using Slot = Ptr<FBRoomSlotData_R53>;

    void Populate(const Ref<FBFindRoom_R53>& list, const Ptr<FBRoomData_R53>& room);
    void OnJoinRoom_Listener(const Slot& slot);
    void OnRoomMemberLeave_Listener(const Slot& slot, const Slot& newLeader); // either may be none
    void OnWrestlerChange_Listener(const Slot& slot);
    bool isFolded = false;
    void OnClickRoomCard();
    void OnClickOTRTooltip();
    void OnEnabled() override;

    Ptr<FBRoomData_R53> roomData;

private:
    void UpdateHead(); // boss and region
    void UpdateStatusPart();
    void UpdateChatPart();

    Ref<FBFindRoom_R53> findRoom;

    // Parts of the template; a folded card has only some
    Ref<Text> m_BossDiff_txt, m_ServerRegion_txt;
    Ref<Image> bossIcon;
    Ref<SceneObject> m_LayerInMatch, layerJoined, m_JoinedPart, m_WattingPart, m_FullPart, m_InMatchPart, m_GlobalPart, globalIconJoined,
        m_InviteBadge_go, newRoomChatBadge, m_OTR_go;
    List<Ref<FBRoomCardSlot_R53>> slots;
};
