/*
 * Answers the out-of-line questions about a superstar's row with neutral values. A body here runs
 * NOT_BUILT() first and, if that returns, gives a value-initialised result: 0, false, an empty
 * string or view, a null Ptr. Neither the row nor the cached members of the class are read or
 * written, so the answers don't depend on the object or on the order of calls. The getters that
 * return a const reference hand out a function-local static, because a temporary would be gone
 * before the caller could read it. Inline helpers in the class build on these answers: MaxHP()
 * reads GetRange(WrestlerStat::HP).max and so gives 0.
 */
#include "superstars/WrestlerData.h"
#include "engine/core/NotBuilt.h"

int WrestlerData::Rarity() const
{
    NOT_BUILT();
    return {};
}
WrestlerTier WrestlerData::Tier() const
{
    NOT_BUILT();
    return {};
}
// A view doesn't own its characters, so what it points at must outlive the call. The empty view
// has length 0 and a null data(), which must not be handed to functions that expect a C string.
std::string_view WrestlerData::GroupID() const
{
    NOT_BUILT();
    return {};
}
// The same null Ptr is shared by all callers and all rows. Test it before following it.
const Ptr<SSGroupData>& WrestlerData::SSGroup() const
{
    NOT_BUILT();
    static const Ptr<SSGroupData> none;
    return none;
}
GemType WrestlerData::GetWrestlerClass() const
{
    NOT_BUILT();
    return {};
}
const List<Ptr<EraAndStableData>>& WrestlerData::Stables() const
{
    NOT_BUILT();
    static const List<Ptr<EraAndStableData>> none;
    return none;
}
bool WrestlerData::IsStablesContains(std::string_view id) const
{
    NOT_BUILT();
    return {};
}
const Ptr<XPTableData>& WrestlerData::XpTable() const
{
    NOT_BUILT();
    static const Ptr<XPTableData> none;
    return none;
}
int WrestlerData::MaxLevel() const
{
    NOT_BUILT();
    return {};
}
// Range is nested in the class, and a return type stands before the class scope opens, so it needs
// the WrestlerData:: prefix. The empty braces keep the member defaults, min 0 and max 0.
WrestlerData::Range WrestlerData::GetRange(WrestlerStat stat) const
{
    NOT_BUILT();
    return {};
}
int WrestlerData::GetMaxStatForGemType(GemType color) const
{
    NOT_BUILT();
    return {};
}
float WrestlerData::GrowthFactor() const
{
    NOT_BUILT();
    return {};
}
WrestlerData::Range WrestlerData::TalentScoreStats() const
{
    NOT_BUILT();
    return {};
}
// The rate is 0 here, so a caller that divides missing points by it to get a time must handle 0
// first.
float WrestlerData::HpRecoveryRate() const
{
    NOT_BUILT();
    return {};
}
int WrestlerData::AbilitySlot() const
{
    NOT_BUILT();
    return {};
}
// The shared list has no entries, so check its size before using a place number as an index.
const List<Ptr<AbilityData>>& WrestlerData::InnateCards() const
{
    NOT_BUILT();
    static const List<Ptr<AbilityData>> none;
    return none;
}
int WrestlerData::InnateCardUnlockLevel(int place) const
{
    NOT_BUILT();
    return {};
}
const Ptr<AbilityData>& WrestlerData::PassiveAbility() const
{
    NOT_BUILT();
    static const Ptr<AbilityData> none;
    return none;
}
int WrestlerData::PassiveAbilityUnlockLevel() const
{
    NOT_BUILT();
    return {};
}
int WrestlerData::EvoMaxRarity() const
{
    NOT_BUILT();
    return {};
}
std::string_view WrestlerData::EvoParameter() const
{
    NOT_BUILT();
    return {};
}
int WrestlerData::SellValue() const
{
    NOT_BUILT();
    return {};
}
// Returned by value, unlike the group and table getters, so the caller holds its own Ptr; it is
// null here.
Ptr<CurrencyData> WrestlerData::ContractBreakCurrency() const
{
    NOT_BUILT();
    return {};
}
int64_t WrestlerData::ContractBreakCost() const
{
    NOT_BUILT();
    return {};
}
bool WrestlerData::UseZombiePinStyle() const
{
    NOT_BUILT();
    return {};
}
std::string WrestlerData::Name() const
{
    NOT_BUILT();
    return {};
}
std::string WrestlerData::Title() const
{
    NOT_BUILT();
    return {};
}
std::string WrestlerData::WrestlerGroup() const
{
    NOT_BUILT();
    return {};
}
std::string WrestlerData::PortraitTexture() const
{
    NOT_BUILT();
    return {};
}
std::string WrestlerData::PortraitTextureBig() const
{
    NOT_BUILT();
    return {};
}
std::string WrestlerData::PortraitTextureODL() const
{
    NOT_BUILT();
    return {};
}
int WrestlerData::Group() const
{
    NOT_BUILT();
    return {};
}
float WrestlerData::SizeScale() const
{
    NOT_BUILT();
    return {};
}
std::string WrestlerData::Bio() const
{
    NOT_BUILT();
    return {};
}
std::string WrestlerData::IntroP1Trigger() const
{
    NOT_BUILT();
    return {};
}
std::string WrestlerData::IntroP2Trigger() const
{
    NOT_BUILT();
    return {};
}
std::string WrestlerData::IntroProp() const
{
    NOT_BUILT();
    return {};
}
std::string WrestlerData::IntroFX() const
{
    NOT_BUILT();
    return {};
}
std::string WrestlerData::IntroLights() const
{
    NOT_BUILT();
    return {};
}
std::string WrestlerData::IntroWrestlerAnimator() const
{
    NOT_BUILT();
    return {};
}
std::string WrestlerData::RawTemplate() const
{
    NOT_BUILT();
    return {};
}
std::string WrestlerData::Template() const
{
    NOT_BUILT();
    return {};
}
std::string WrestlerData::EntranceTemplate() const
{
    NOT_BUILT();
    return {};
}
// As a rung number, 0 is a real rung: the manager's formula gives 0 + 3 × (1 − 1) = 0 for one star
// at tier value 0. It can't serve as a sign for "no rung".
int WrestlerData::TierRarityToInt() const
{
    NOT_BUILT();
    return {};
}
int WrestlerData::GetRarityTierLevel() const
{
    NOT_BUILT();
    return {};
}
std::string WrestlerData::TierRarityToString() const
{
    NOT_BUILT();
    return {};
}
std::string WrestlerData::TierRarityToStringForSCS() const
{
    NOT_BUILT();
    return {};
}
// False means not locked, for whatever slot is passed, while the slot count below is 0. Bound a
// loop by the count, not by this answer.
bool WrestlerData::IsTrainerSlotLockedForWrestler(int slot) const
{
    NOT_BUILT();
    return {};
}
int WrestlerData::GetTrainerSlotCountForWrestler() const
{
    NOT_BUILT();
    return {};
}
int WrestlerData::GetAvailableEntourageSlot() const
{
    NOT_BUILT();
    return {};
}
// Neither rarity nor tier is assigned, so both keep what the caller put in them. Initialise them
// before the call.
void WrestlerData::GetTrainerSlotRequirement(int slot, int& rarity, WrestlerTier& tier) const
{
    NOT_BUILT();
}
// On false the two references are left as they were; read them only after true.
bool WrestlerData::GetRarityForRequiredTrainerCount(int count, int& rarity, WrestlerTier& tier) const
{
    NOT_BUILT();
    return {};
}
bool WrestlerData::isJQVS() const
{
    NOT_BUILT();
    return {};
}
std::string WrestlerData::JqvsSubsGroupID() const
{
    NOT_BUILT();
    return {};
}
bool WrestlerData::CanBeAccessedByPlayer() const
{
    NOT_BUILT();
    return {};
}
int WrestlerData::EntourageSize() const
{
    NOT_BUILT();
    return {};
}
