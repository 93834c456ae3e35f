#pragma once
#include "engine/core/List.h"
#include "engine/core/Ptr.h"
#include "factions/invasion/InvasionEnums.h"
#include "superstars/Forward.h"

#include <string>

class LKOpponentData;
class LKOpponentWrestlerData;
class Value;

// What one team has in a place of a city: its defenders, or those who attack.
class InvasionUserSlotData {
public:
    InvasionUserSlotData() = default;
    // `loadout`: superstars as the server writes them.
    InvasionUserSlotData(std::string userId, std::string userName, InvasionSlotStatus status, const Value& loadout, int64_t time);
    void ParseData(const Value& record);
    static List<Ptr<LKOpponentWrestlerData>> ParseLoadoutData(const Value& loadout);

    bool IsOwner() const; // the player's own
    std::string DisplayUsername() const;
    std::string DisplaySlotStatus() const { return GetDisplaySlotStatus(Status); }
    static std::string GetDisplaySlotStatus(InvasionSlotStatus status); // empty when there is nothing to tell
    List<Ptr<WrestlerItem>> Wrestlers() const;                          // new ones with each call
    int TotalSlotTalent() const;
    List<std::string> WrestlerIds() const; // of those that the tables know

    int64_t Time = 0; // when they were placed; an older message doesn't replace them
    std::string UserID, Username;
    InvasionSlotStatus Status = InvasionSlotStatus::NA;
    Ptr<LKOpponentData> Opponent; // the same as an opponent; none for an empty entry
    List<int> mRemainWrestlerHP;  // what these attackers have left of the defenders, in their order
};

// A superstar that the player has placed somewhere, and who cannot do anything else.
struct InvasionWrestler_R28 {
    std::string ssID, elementID;
    int slotIndex = 0, nodeIndex = 0, elementIndex = 0;

    static InvasionWrestler_R28 Read(const Value& record);
};
