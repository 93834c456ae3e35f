#pragma once
#include "factions/boss/FactionBossBadge_R55.h"

struct FBRoomData_R53;
struct FBRoomSlotData_R53;

// Who has come into the player's room of the boss lobby, and what was said there, since he looked last.
class FBPlayerJoinRoomBadge_R55 : public FactionBossBadge_R55 {
public:
    // ---- What happens in the lobby
    void OnGetLobbyData();
    void OnRoomCreated(const FBRoomData_R53& room);
    void OnJoinRoom(const FBRoomData_R53& room, const FBRoomSlotData_R53& slot, bool isShown); // isShown: the player looks at his room
    void OnRoomUpdate(const FBRoomData_R53& room);
    void OnRoomMemberLeave(const FBRoomData_R53& room, const std::string& userId);
    void OnBeingKicked(const FBRoomData_R53& room, const std::string& userId) { OnRoomMemberLeave(room, userId); }

    // ---- The player looks
    void OnClickRoomCard(const FBRoomData_R53& room);
    bool OnShowRoomDetail(const FBRoomData_R53& room); // whether there was anybody to see
    bool ShouldShowBadgeOnRoomCardSlot(const FBRoomData_R53& room, const FBRoomSlotData_R53* slot);
    bool ShouldShowBadgeOnRoomCard(const FBRoomData_R53& room) const;
    bool HaveNewChat() const;
    void SetLastUnreadChatCount(int count) { lastUnreadChatCount = count; }

    void OnBattleBossPhaseEndCallback() override;

private:
    void Load() override;
    void Save() const;
    void Remember(const FBRoomData_R53& room);
    void Forget();
    void MarkNewcomers(const FBRoomData_R53& room) const;
    static void MarkNothing();
    void ResetChat(bool forgetsLines = false);

    std::string roomId;        // the player's; empty: none
    List<std::string> slotIds; // the players whom he has seen in there
    int lastUnreadChatCount = 0;
};
