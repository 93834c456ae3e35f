#pragma once
#include "items/flags/UserFlagData.h"

// A slot that somebody has bought, and the flag in it.
class FlagSlot {
public:
    FlagSlot(Ptr<FlagSlotData> row, Ptr<UserFlagData> flag) : flagSlotData(std::move(row)), equippedFlag(std::move(flag)) {}
    FlagSlot(std::string_view id, Ptr<UserFlagData> flag);

    bool IsThisSlot(std::string_view id) const { return flagSlotData && flagSlotData->ID == id; }
    bool IsMatchGameMode(FlagEffectType mode) const { return flagSlotData && flagSlotData->effectType == mode; }
    bool IsEquipingFlag() const { return bool(equippedFlag); } // also one that has expired
    bool IsActive() const { return equippedFlag && equippedFlag->IsStillAvailable(true); }
    bool Holds(const UserFlagData& flag) const { return equippedFlag && equippedFlag->IsSameFlag(flag); }

    void EquipFlagToSlot(Ptr<UserFlagData> flag) { equippedFlag = std::move(flag); }
    void UnequipFlagInSlot() { equippedFlag = nullptr; }

    // Those of its flag; empty without one.
    List<Ptr<BoostItem>> GetSlotBoosts(std::string_view bookID) const;
    List<Ptr<BoostData>> GetSlotBoosts(Boost_Bonus_Types type, std::string_view bookID) const;
    Ptr<FlagData> GetSlotIcon(std::string_view bookID) const;
    std::string GetDec() const;

    Ptr<FlagSlotData> flagSlotData; // may be none
    Ptr<UserFlagData> equippedFlag; // the very one in its owner's list, so an upgrade shows here at once; may be none
};
