#pragma once
#include "engine/core/Value.h"
#include "items/FlagData.h"

// A flag that somebody owns. Times are the server's Unix milliseconds, -1 for none.
class UserFlagData {
public:
    Ptr<FlagData> flagData; // of its level; may be none
    int64_t startTime = -1, endTime = -1;
    int64_t remainingTimeLastEquip = -1, startTimeEquip = -1; // of one whose time runs only while it flies

    bool IsThisFlag(std::string_view id) const { return flagData && flagData->ID == id; }
    bool IsStillAvailable(bool isEquipped) const;
    int GetFlagEquipTimeLeftSeconds(bool isEquipped) const;

    mutable int64_t remainingTimeCache = -1; // as last computed while it flew
};

// A slot that somebody has bought.
class FlagSlot {
public:
    Ptr<FlagSlotData> flagSlotData;
    Ptr<UserFlagData> equippedFlag; // may be none

    bool IsMatchGameMode(FlagEffectType mode) const { return flagSlotData && flagSlotData->effectType == mode; }
    bool IsActive() const { return equippedFlag && equippedFlag->IsStillAvailable(true); }
};

// The flags of one player or foe, and what they bring into a battle.
class FlagManager {
public:
    using Boosts = List<Ptr<BoostItem>>;

    explicit FlagManager(const Value& state); // as the server sends it; what the tables lack is dropped
    explicit FlagManager(List<Ptr<UserFlagData>> flags) : userFlags(std::move(flags)) {} // foes of the campaign need no slots

    List<Ptr<FlagSlot>> permanentSlots, timedSlots;
    List<Ptr<UserFlagData>> userFlags;
    static inline int currentUpgradeFlagToLevel = 0; // of the upgrade that was asked for, until it is reported

    Ptr<UserFlagData> GetUserFlag(std::string_view id) const;
    List<Ptr<FlagSlot>> GetFlagSlotByGameMode(FlagEffectType mode) const; // those with a flag that counts
    Boosts GetUserFlagBoosts(FlagEffectType mode) const;
    Boosts GetAIFlagBoosts(FlagEffectType) const;        // of all its flags
    static Boosts FilterFlagBoost(const Boosts& boosts); // of equal ones the strongest
};
