#pragma once
#include "engine/core/Event.h"
#include "engine/core/Map.h"
#include "engine/core/Ptr.h"
#include "factions/headquarters/FactionMerchStoreData.h"

#include <cstdint>

class FactionPROfficeData;
class Value;

// What the faction has gathered for its next tier, by item.
struct FactionInventoryData {
    void LoadFromDict(const Value& inventory); // all of it
    int GetItemAmountById(std::string_view id) const { return items.Get(id); }

    Map<std::string, int> items;
    Event<> onUpdateData;
};

// How far its members have filled the lockbox.
struct FactionHeadOfficeLockboxData {
    void LoadFromDict(const Value& lockbox);

    int UserPoint = -1, LockBoxPoint = -1; // the player's share, and all; -1: the server hasn't said
};

// The headquarters of the player's faction. The parts stay the same objects for ever.
class FactionData {
public:
    FactionData();
    // The whole record, or what has changed since `last_update`. Both throw a ValueError when it can't be read.
    void LoadFromDict(const Value& record);
    void UpdateFromDict(const Value& changes);

    int64_t last_update = 0;                              // the server tells only what is newer
    const Ptr<FactionPROfficeData> PlayerFactionPROffice; // its missions
    FactionHeadOfficeLockboxData lockboxData;
    FactionInventoryData playerFactionInventorydata;
    FactionMerchStoreData PlayerFactionMerchStoreData;
};
