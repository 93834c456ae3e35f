#pragma once
#include "engine/core/List.h"
#include "engine/core/Map.h"
#include "engine/core/Ptr.h"

class BossItem;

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
    std::string battleInfo; // the loadout, as JSON
    List<std::string> consumables;
};

// A room of the boss lobby, in which up to four players gather.
struct FBRoomData_R53 {
    bool IsInvited(std::string_view playerId) const;

    std::string Id;
    std::string eventId;
    std::string serverRegion;
    bool isGlobal = false;
    int bossDifficulty = 0;
    Ptr<BossItem> bossItem;
    Map<std::string, Ptr<FBRoomSlotData_R53>> slotsData; // by player's id
};
