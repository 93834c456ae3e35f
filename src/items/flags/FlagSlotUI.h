#pragma once
#include "items/flags/FlagSlot.h"

// An entry in the list of flag slots: one that the player has bought, or one on offer.
class FlagSlotUI {
public:
    FlagSlotUI(Ptr<FlagSlot> slot, bool unlocked) : flagSlot(std::move(slot)), isUnlocked(unlocked) {}

    bool IsThisUserSlotData(const FlagSlotData& row) const { return flagSlot->IsThisSlot(row.ID); }
    bool IsSlotEquipFlag(const UserFlagData& flag) const { return flagSlot->IsActive() && flagSlot->Holds(flag); }

    void SetUserFlagAfterUpgrade(Ptr<UserFlagData> flag) { flagSlot->EquipFlagToSlot(std::move(flag)); }
    void SetUserSlotDataAfterUnlock(Ptr<FlagSlot> slot)
    {
        flagSlot = std::move(slot);
        isUnlocked = true;
    }

    Ptr<FlagSlot> flagSlot;
    bool isUnlocked = false; // bought
};
