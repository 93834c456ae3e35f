#pragma once
#include "engine/core/List.h"
#include "engine/core/Ptr.h"
#include "engine/scene/Component.h"

class BossStyleLevels;
class FBLineupBossInfoController_R53;
class FBLobbyUI_R53;
class FBRoomCard_R53;
class ScrollRectEnsureVisible;
class Text;
class TimerScript_R53;
struct FBRoomData_R53;
struct FBRoomSlotData_R53;

// The list of rooms in the boss lobby. Those that nobody can enter are folded.
class FBFindRoom_R53 : public Component {
    COMPONENT(FBFindRoom_R53, Component)
public:
    using Room = Ptr<FBRoomData_R53>;
    using Slot = Ptr<FBRoomSlotData_R53>;

    void Show();
    void ShowReviewPeriodUI();
    void CacheRoomFolded();
    void UpdateRoomCards(); // all that there are now
    void OnJoinRoom_Listener(const Room& room, const Slot& slot, bool shouldUpdateRoomCard);
    void OnRoomMemberLeave_Listener(const Room& room, const Slot& slot, const Slot& newLeader); // slots may be none
    void OnWrestlerChange_Listener(const Room& room, const Slot& slot);
    void UpdateLineUpVFX();

    void OnClickRoomCard(const Room& room);
    void OnClickCreateRoom();
    void OnClickSetLineUp();
    void OnClickFactionBossGuide();
    void OnClickRanks();

    // From a toast, a notification or a link.
    void OnTapInvitationToast(const std::string& roomId);
    void OnTapEnoughMemberToStartToast(const std::string& roomId);

    void OnEnabled() override;

    Ref<FBLobbyUI_R53> lobbyUI;

private:
    Ref<FBRoomCard_R53> GetActiveCard(const Room& room) const;
    Ref<FBRoomCard_R53> MakeCard(const Room& room);
    Room FindRoom(const std::string& roomId, std::string_view error);
    void ShowEvent();
    void OnBattlePhaseOver();
    void ShowRoomAmount();

    List<std::string> roomsFoldedID;

    // Parts of the template
    Ref<FBLineupBossInfoController_R53> boss;
    Ref<BossStyleLevels> highestBossDiff;
    Ref<Text> roomAmountTxt;
    Ref<TimerScript_R53> battlePhaseTimer;
    Ref<ScrollRectEnsureVisible> scroller;
    Ref<SceneObject> cards, cardPrefab, foldedCardPrefab, noRoomAvailableGroup, reviewGroup, foot, lineUpBadge, savedLineUpBadge, m_Grayout;
};
