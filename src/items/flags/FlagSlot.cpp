#include "items/flags/FlagSlot.h"

FlagSlot::FlagSlot(std::string_view id, Ptr<UserFlagData> flag) : FlagSlot(FlagSlotDataManager::Instance().GetSlot(id), std::move(flag)) {}

List<Ptr<BoostItem>> FlagSlot::GetSlotBoosts(std::string_view bookID) const
{
    if (!equippedFlag) return {};
    return equippedFlag->GetFlagBoosts(bookID);
}

List<Ptr<BoostData>> FlagSlot::GetSlotBoosts(Boost_Bonus_Types type, std::string_view bookID) const
{
    if (!equippedFlag) return {};
    return equippedFlag->GetFlagBoosts(type, bookID);
}

Ptr<FlagData> FlagSlot::GetSlotIcon(std::string_view bookID) const { return equippedFlag ? equippedFlag->GetFlagicon(bookID) : nullptr; }
std::string FlagSlot::GetDec() const { return equippedFlag ? equippedFlag->GetFlagDec() : ""; }
