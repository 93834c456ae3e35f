#pragma once
#include "engine/core/Enum.h"
#include "engine/core/Ptr.h"

#include <string>

class BeltSlotData;
class RuneItem_R39;

ENUM(BeltSlotStatus, Unavailable = 0, Locked, Empty, Filled)

// A place for a rune on a belt.
class BeltSlot_R39 {
public:
    static constexpr std::string_view DEFINE_LOCKED_SLOT = "Locked";

    // The rune of an opponent comes with its slot. The player's own are looked up in the holdings.
    BeltSlot_R39(std::string_view slotID, std::string_view rune, Ptr<RuneItem_R39> ofOpponent = nullptr);

    void UpdateRune(std::string_view rune); // empty, an id, or DEFINE_LOCKED_SLOT
    Ptr<RuneItem_R39> CurrentRune() const;  // none in an empty slot, and for a rune that nobody owns any more
    int TalentBoost() const;
    void SetCurrentRuneOpponent(Ptr<RuneItem_R39> rune) { m_ofOpponent = std::move(rune); }

    std::string SlotID; // as the belt names it
    int SlotIndex = 0;
    Ptr<BeltSlotData> Data; // none when the table lacks it
    BeltSlotStatus SlotStatus = BeltSlotStatus::Empty;
    std::string RuneID; // empty in an empty or locked slot

private:
    Ptr<RuneItem_R39> m_ofOpponent;
};
