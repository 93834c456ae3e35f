#include "items/belts/BeltSlot_R39.h"

#include "engine/core/Numbers.h"
#include "items/belts/BeltRuneManager_R39.h"
#include "items/belts/BeltSlotData.h"
#include "items/belts/plates/RuneItem_R39.h"
#include "items/belts/plates/RuneTalentBoostData.h"

BeltSlot_R39::BeltSlot_R39(std::string_view slotID, std::string_view rune, Ptr<RuneItem_R39> ofOpponent)
    : SlotID(slotID), Data(BeltSlotDataManager_R39::Instance().GetData(slotID)), m_ofOpponent(std::move(ofOpponent))
{
    TryParseNumber(slotID, SlotIndex);
    UpdateRune(rune);
}

void BeltSlot_R39::UpdateRune(std::string_view rune)
{
    const bool isLocked = rune == DEFINE_LOCKED_SLOT;
    RuneID = isLocked ? "" : rune;
    SlotStatus = isLocked ? BeltSlotStatus::Locked : rune.empty() ? BeltSlotStatus::Empty : BeltSlotStatus::Filled;
}

Ptr<RuneItem_R39> BeltSlot_R39::CurrentRune() const
{
    if (m_ofOpponent || RuneID.empty()) return m_ofOpponent;
    return BeltRuneManager_R39::GetBeltRuneManager()->GetRuneItem(RuneID);
}

int BeltSlot_R39::TalentBoost() const
{
    const Ptr<RuneItem_R39> rune = CurrentRune();
    return rune ? RuneTalentBoostDataManager_R39::Instance().GetTalentBoost(*rune) : 0;
}
