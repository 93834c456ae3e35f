#pragma once
#include "engine/core/Enum.h"
#include "engine/core/List.h"
#include "engine/core/Map.h"
#include "engine/core/Ptr.h"
#include "engine/core/Value.h"

class BossItem;

// What the boss lobby tells about rooms and players. Fields have the names of the wire; all times are Unix seconds by the server.

// One player in a room of the boss lobby.
struct FBRoomSlotData_R53 {
    std::string ID; // the player's
    std::string playerName;
    bool isLeader = false, isReady = false;
    std::string ssID; // the superstar's
    int talent = 0;
    std::string equippedSkinVisualID; // empty: the usual look
    std::string bossbreakerID;        // empty: none
    int bossbreakerLevel = 0;
    int64_t joinTime = 0;   // 0 for whoever has made the room
    std::string battleInfo; // the loadout, as JSON; only of those who are ready
    std::string factionId;
    int highestBossDifficulty = 0; // that the player has beaten
    std::string region;
    List<std::string> consumables;
    List<std::string> trainersId, abilitiesId; // superstars of the entourage; the first three moves
    bool isOnline = true;

    static Ptr<FBRoomSlotData_R53> Read(const Value& slot); // a missing or odd field has its default
    Value Write() const;
    Ptr<FBRoomSlotData_R53> Copy() const { return New<FBRoomSlotData_R53>(*this); }
    void Clone(const FBRoomSlotData_R53& other); // takes its news; who holds this slot sees them
};

struct InviteUserInfo {
    std::string UserId;
    int64_t InvitedTime = 0;
};

ENUM(FBLobbyStatus, Waitting = 0, Full)

// A room of the boss lobby, in which up to four players gather.
struct FBRoomData_R53 {
    static constexpr int kSlots = 4;

    std::string Id;
    int bossDifficulty = 0;
    Map<std::string, Ptr<FBRoomSlotData_R53>> slotsData; // by player's id; the leader first, then who came first
    bool isInMatch = false;
    bool isGlobal = false; // open to players of other factions
    std::string serverRegion;
    int64_t createdTime = 0;
    std::string bossInfo; // for the battle server
    std::string eventId;
    int64_t leaderLastInviteTime = 0;
    List<std::string> invitedUserIds;
    int64_t startFindAt = 0; // since when strangers are searched for; 0: not now
    std::string connectUri;  // messages for the members, as the game server would send them
    List<InviteUserInfo> InviteUserInfos;

    // Not on the wire
    Ptr<BossItem> bossItem;
    int64_t invitedTime = 0; // when the player was invited; 0: never

    static Ptr<FBRoomData_R53> Read(const Value& room);
    Value Write() const;
    FBLobbyStatus status() const { return slotsData.Count() >= kSlots ? FBLobbyStatus::Full : FBLobbyStatus::Waitting; }
    bool IsUserJoined(std::string_view userId) const { return slotsData.Contains(userId); }
    bool IsInvited(std::string_view userId) const;
    void Clone(const FBRoomData_R53& other);         // takes its news, slots too; the boss stays
    void CloneSlotData(const FBRoomData_R53& other); // slots that stay keep their objects
    void UpdateInviteUser(const std::string& userId, int64_t time);
    void OnPlayerJoinRoom(); // a full room invites nobody any more
    void SortSlots();

private:
    void FindOwnInvitation();
};

// The answer to a call of the player's.
struct FBLobbyResultModel {
    bool Success = false;
    int Code = 0; // a MessageCode; negative when refused
    std::string Result;

    static FBLobbyResultModel Read(const Value& result);
};

// Why the player may not join for a while.
struct UserBlockedInfo {
    ENUM_IN_CLASS(ReasonType, None = 0, Kick, Quit)

    int64_t UnlockTime = 0;
    List<std::string> RoomIds; // from which he was kicked
    ReasonType reasonType = ReasonType::None;
    static UserBlockedInfo Read(const Value& info);
};

// What the lobby answers.
namespace MessageCode {
constexpr int ROOM_NOT_FOUND = -53000, EXCEED_FACTION_ROOM_LIMIT = -53001, LOBBY_MAX_PLAYERS = -53002, JOIN_DIFFERENT_FACTION_ROOM = -53003,
              LOBBY_MIN_PLAYERS = -53004, PLAYER_NOT_READY = -53005, ROOM_NO_MATCH = -53006, REQUIRE_LEADER = -53007, ROOM_KICKED = -53008,
              ROOM_FULL_ALREADY = -53009, INVITE_TIME_LIMIT = -53010, KICKED_WAITING_TIME = -53011, TOO_EARLY_TO_KICK = -53012,
              CANT_KICK_READY_PLAYER = -53013, CANT_CHANGE_TO_GLOBAL = -53014, FACTION_MEMBER_CANT_JOIN_GLOBAL_LOBBY = -53015,
              ROOM_LEVEL_HIGHER_THAN_LOCK_LEVEL = -53016, ROOM_IN_MATCH = -43200, ALREADY_JOINED_ROOM = -43201, INVITE_GLOBAL_ROOM = -43202,
              NOT_JOINED_ROOM = -43203;
constexpr int LOBBY_CREATE_ROOM_SUCCEED = 53001, JOIN_ROOM_SUCCEED = 53002, LEAVE_ROOM_SUCCEED = 53003, START_BATTLE_SUCCEED = 53004,
              SEND_CHAT_SUCCEED = 53005, UPDATE_PERSONAL_DATA = 53006, KICK_PLAYER = 53007, GET_AVAILABLE_PLAYERS = 53008,
              INVITE_PLAYERS = 53009, UPDATE_ROOM_SUCCEED = 53010, CHANGE_ROOM_MODE_SUCCEED = 53011, DISBAND_ROOM = 53012,
              REJOIN_FACTION_LOBBY = 53013;
} // namespace MessageCode
