/*
 * Turns the raw columns of one superstar row into typed answers and fetches the rows of other
 * tables that those columns name. Names, looks, bundles and entourage places come from the group
 * that SSGroup() finds, so rows with the same group id share them, and a row without a group needs
 * a fallback. Fetched rows are kept in mutable members that the row itself does not drop, so the
 * other tables must be loaded before the first question. Star count and tier combine into a rung,
 * which decides the open entourage places and finds sibling rows through the manager's index by
 * group.
 */
#include "superstars/rows/WrestlerData.h"
#include "app/profile/PlayerInfoScript.h"
#include "battle/rules/Enums.h"
#include "core/TFUtils.h"
#include "core/ZQXLocalization.h"
#include "data/FlatTable.h"
#include "data/MiscParams.h"
#include "data/tables/Wrestler_generated.h"
#include "engine/core/Any.h"
#include "engine/core/Numbers.h"
#include "engine/core/Routine.h"
#include "engine/core/Text.h"
#include "items/CurrencyData.h"
#include "store/vip/PlayerSubscriptions.h"
#include "store/vip/SubscriptionGroupData.h"
#include "store/vip/SubscriptionPrivilegeData.h"
#include "superstars/model/WrestlerMaps.h"
#include "superstars/rows/AbilityData.h"
#include "superstars/rows/EraAndStableData.h"
#include "superstars/rows/PassiveAbilityData.h"
#include "superstars/rows/SSGroupData.h"
#include "superstars/rows/XPTableData.h"
#include "tutorial/TutorialController.h"

FLAT_TABLE(25, WrestlerDataManager, "db_Wrestler.bin", WrestlerFlatBuffer, ID)

// ---- The row's own columns. Look-ups of other rows are kept once they have found something.

int WrestlerData::Rarity() const { return raw->A0(); }

WrestlerTier WrestlerData::Tier() const
{
    // -1 marks a tier not yet parsed, so the text is parsed once; text that names no tier counts
    // as Bronze.
    if (m_tier < 0) m_tier = int(Parse(View(raw->E9()), WrestlerTier::Bronze));
    return WrestlerTier(m_tier);
}

std::string_view WrestlerData::GroupID() const { return View(raw->E8()); }
const Ptr<SSGroupData>& WrestlerData::SSGroup() const
{
    // A failed look-up leaves m_group null and is tried again on the next call, so code that uses
    // the group has to test it each time.
    if (!m_group) m_group = SSGroupDataManager::Instance().GetData(GroupID(), true);
    return m_group;
}

GemType WrestlerData::GetWrestlerClass() const
{
    const GemType color = EraAndStableDataManager::GetGemTypeForClass(View(raw->A1()));
    return color == GemType::None ? GemType::Black : color;
}

// The rows that some columns name, each in its place. An empty column names none, even if the table has a row without an id.
template <class Table>
static List<Ptr<typename Table::Row>> FindRows(Table& table, std::initializer_list<const flatbuffers::String*> ids)
{
    // One entry is added for each id, null for an empty column, so an index in the result is the
    // index of the column.
    List<Ptr<typename Table::Row>> rows;
    for (const flatbuffers::String* id : ids) rows.Add(View(id).empty() ? nullptr : table.GetData(View(id)));
    return rows;
}

const List<Ptr<EraAndStableData>>& WrestlerData::Stables() const
{
    // After the first call the list holds six entries even if all are null, so empty means not yet
    // looked up. What the first call did not find is not looked for again.
    if (m_stables.empty())
        m_stables = FindRows(EraAndStableDataManager::Instance(), {raw->A1(), raw->A2(), raw->A3(), raw->A4(), raw->A5(), raw->A8()});
    return m_stables;
}
bool WrestlerData::IsStablesContains(std::string_view id) const
{
    return Stables().Any([&](const Ptr<EraAndStableData>& stable) { return stable && stable->ID == id; });
}

const Ptr<XPTableData>& WrestlerData::XpTable() const
{
    if (!m_xpTable) m_xpTable = XPTableDataManager::Instance().GetData(View(raw->A6()));
    return m_xpTable;
}
int WrestlerData::MaxLevel() const { return raw->A7(); }

WrestlerData::Range WrestlerData::GetRange(WrestlerStat stat) const
{
    switch (stat) {
    case WrestlerStat::HP: return {raw->B0(), raw->B1()};
    case WrestlerStat::ATK: return {raw->B2(), raw->B3()};
    case WrestlerStat::PWR: return {raw->B4(), raw->B5()};
    case WrestlerStat::AGI: return {raw->B6(), raw->B7()};
    case WrestlerStat::TEC: return {raw->B8(), raw->B9()};
    case WrestlerStat::RES: return {raw->B10(), raw->B11()};
    case WrestlerStat::CHT: return {raw->B12(), raw->B13()};
    case WrestlerStat::CritGemChance: return {raw->F1(), raw->F2()};
    case WrestlerStat::CritMoveChance: return {raw->F3(), raw->F4()};
    case WrestlerStat::CritGemDmg: return {raw->F5(), raw->F6()};
    case WrestlerStat::CritMoveDmg: return {raw->F7(), raw->F8()};
    case WrestlerStat::DodgeGemChance: return {raw->F9(), raw->F10()};
    case WrestlerStat::DodgeMoveChance: return {raw->F11(), raw->F12()};
    default: return {};
    }
}
int WrestlerData::GetMaxStatForGemType(GemType color) const { return GetRange(StatOfColor(color)).max; }
float WrestlerData::GrowthFactor() const { return raw->B14(); }
int WrestlerData::MinTalentScoreStats() const { return raw->E2(); }
int WrestlerData::MaxTalentScoreStats() const { return raw->E3(); }
float WrestlerData::HpRecoveryRate() const { return raw->E4(); }

// A column value of 7 gives 5 and a negative one gives 0, so the result can be used as a count of
// loadout places.
int WrestlerData::AbilitySlot() const { return std::clamp(raw->B15(), 0, WrestlerDataManager::MAX_LOADOUT); }
const List<Ptr<AbilityData>>& WrestlerData::InnateCards() const
{
    if (m_innateCards.empty())
        m_innateCards = FindRows(AbilityDataManager::Instance(),
            {raw->C0(), raw->C1(), raw->C2(), raw->C3(), raw->C4(), raw->C5(), raw->C6(), raw->C7(), raw->C8(), raw->C9()});
    return m_innateCards;
}
List<int> WrestlerData::InnateCardUnlockLevels() const
{
    // Entry i belongs to entry i of InnateCards(), so the two column lists must keep the same
    // order and length.
    return {raw->D0(), raw->D1(), raw->D2(), raw->D3(), raw->D4(), raw->D5(), raw->D6(), raw->D7(), raw->D8(), raw->D9()};
}
// The table of passive moves has never had rows.
Ptr<AbilityData> WrestlerData::PassiveAbility() const { return PassiveAbilityDataManager::Instance().GetData(View(raw->E0())); }
int WrestlerData::PassiveAbilityUnlockLevel() const { return raw->E1(); }

int WrestlerData::EvoMaxRarity() const { return raw->E5(); }
std::string_view WrestlerData::EvoParameter() const { return View(raw->E6()); }
int WrestlerData::SellValue() const { return raw->E7(); }
bool WrestlerData::UseZombiePinStyle() const { return raw->A10(); }

namespace {
struct Price {
    std::string currencyID;
    int64_t amount = 0;
};
} // namespace

// "HardCurrency:250"; anything else costs nothing.
static Price ReadPrice(std::string_view text)
{
    const List<std::string> pieces = Split(text, ':');
    // HardCurrency:250 splits into two pieces, the currency id and the amount 250. An empty cell
    // or one with a second colon gives a Price with no currency and amount 0.
    if (pieces.size() != 2) return {};
    Price price{.currencyID = pieces[0]};
    TryParseNumber(pieces[1], price.amount);
    return price;
}

Ptr<CurrencyData> WrestlerData::ContractBreakCurrency() const
{
    return CurrencyDataManager::Instance().GetData(ReadPrice(View(raw->A9())).currencyID);
}
int64_t WrestlerData::ContractBreakCost() const { return ReadPrice(View(raw->A9())).amount; }

// ---- What the group says; nothing for a row without one

template <class R>
static std::string OfGroup(const WrestlerData& row, R (SSGroupData::*property)() const)
{
    const Ptr<SSGroupData>& group = row.SSGroup();
    // Unary * binds before .*, so the group is dereferenced first and the property is then called
    // on it. The result is copied into a string of its own, whatever text type the property
    // returns.
    return group ? std::string((*group.*property)()) : std::string();
}

std::string WrestlerData::Name() const { return OfGroup(*this, &SSGroupData::Name); }
std::string WrestlerData::Title() const { return OfGroup(*this, &SSGroupData::Title); }
std::string WrestlerData::WrestlerGroup() const { return OfGroup(*this, &SSGroupData::WrestlerGroup); }
std::string WrestlerData::Bio() const { return OfGroup(*this, &SSGroupData::Bio); }
std::string WrestlerData::IntroP1Trigger() const { return OfGroup(*this, &SSGroupData::IntroP1Trigger); }
std::string WrestlerData::IntroP2Trigger() const { return OfGroup(*this, &SSGroupData::IntroP2Trigger); }
int WrestlerData::Group() const { return SSGroup() ? int(SSGroup()->BodyGroup()) : 0; }
float WrestlerData::SizeScale() const { return SSGroup() ? SSGroup()->SizeScale() : 1; }
std::string WrestlerData::PortraitTexture() const { return OfGroup(*this, &SSGroupData::PortraitTexture); }
std::string WrestlerData::PortraitTextureBig() const { return OfGroup(*this, &SSGroupData::PortraitTextureBig); }
std::string WrestlerData::PortraitTextureODL() const { return "UI/WrestlersPortrait/" + PortraitTexture(); }
std::string WrestlerData::IntroFX() const { return OfGroup(*this, &SSGroupData::IntroFX); }
std::string WrestlerData::IntroLights() const { return OfGroup(*this, &SSGroupData::IntroLights); }
std::string WrestlerData::IntroWrestlerAnimator() const { return OfGroup(*this, &SSGroupData::IntroWrestlerAnimator); }
std::string WrestlerData::IntroProp() const { return {}; }
std::string WrestlerData::RawTemplate() const { return OfGroup(*this, &SSGroupData::Template); }
// Folder, template, then the template again as the file name: group Men with template Alpha gives
// Men/Alpha/Alpha. EntranceTemplate keeps the two folders and changes just the last piece.
std::string WrestlerData::Template() const { return WrestlerGroup() + "/" + RawTemplate() + "/" + RawTemplate(); }
std::string WrestlerData::EntranceTemplate() const
{
    return WrestlerGroup() + "/" + RawTemplate() + "/" + OfGroup(*this, &SSGroupData::EntranceTemplate);
}

// ---- Bundles

static Routine LoadNothing() { co_return; }

Ptr<Bundle> WrestlerData::characterAssetBundle() const { return SSGroup() ? SSGroup()->characterAssetBundle() : nullptr; }
Ptr<Bundle> WrestlerData::rosterAssetBundle() const { return SSGroup() ? SSGroup()->rosterAssetBundle() : nullptr; }
std::string WrestlerData::GetCharacterAssetBundleName(std::string_view skinVisualID) const
{
    return SSGroup() ? SSGroup()->GetCharacterAssetBundleName(skinVisualID) : std::string();
}
Ptr<Bundle> WrestlerData::LoadCharacterAssetBundle() const
{
    return SSGroup() ? SSGroupData::LoadCharacterAssetBundle(SSGroup()) : nullptr;
}
Routine WrestlerData::LoadCharacterAssetBundleRoutine(std::string_view skinVisualID) const
{
    // LoadNothing is a routine that ends at once, so a caller can run the result the same way with
    // or without a group.
    return SSGroup() ? SSGroupData::LoadCharacterAssetBundleRoutine(SSGroup(), nullptr, {}, skinVisualID) : LoadNothing();
}
Routine WrestlerData::LoadSSTextureAssetBundleRoutine(std::string_view skinVisualID) const
{
    return SSGroup() ? SSGroupData::LoadSSTextureAssetBundleRoutine(SSGroup(), nullptr, {}, skinVisualID) : LoadNothing();
}
Routine WrestlerData::LoadRosterAssetBundleRoutine() const
{
    return SSGroup() ? SSGroupData::LoadRosterAssetBundleRoutine(SSGroup(), nullptr, {}, {}) : LoadNothing();
}
void WrestlerData::UnloadCharacterAssetBundle() const
{
    // The bundle belongs to the group, so this takes it away from all rows that share the group,
    // not from this rung alone.
    if (SSGroup()) SSGroup()->UnloadCharacterAssetBundle();
}
void WrestlerData::UnloadSSTextureAssetBundle() const
{
    if (SSGroup()) SSGroup()->UnloadSSTextureAssetBundle();
}
void WrestlerData::UnloadRosterAssetBundle() const
{
    if (SSGroup()) SSGroup()->UnloadRosterAssetBundle();
}

// ---- Places in the entourage

static int Rung(const SSGroupData::Entourage& place)
{
    // What a place asks for, as the same kind of number that TierRarityToInt() gives for a row, so
    // that one comparison covers both stars and tier.
    return WrestlerDataManager::TierRarityToInt(place.TrainerSlotRarity, place.TrainerSlotTier);
}
static const List<SSGroupData::Entourage>& PlacesOf(const WrestlerData& row)
{
    static const List<SSGroupData::Entourage> none;
    return row.SSGroup() ? row.SSGroup()->Entourages() : none;
}

bool WrestlerData::IsTrainerSlotLockedForWrestler(int slot) const
{
    const auto& places = PlacesOf(*this);
    // With no places listed, no slot is locked for a row of one star or more, whose rung is at
    // least 0.
    if (places.empty()) return TierRarityToInt() < 0;
    // With three places, slot 7 is read as the last, 2, and slot -1 as 0. This must come after the
    // empty test, since the upper bound would otherwise be -1, below the lower one.
    const SSGroupData::Entourage& place = places[size_t(std::clamp(slot, 0, places.Count() - 1))];
    // A place that asks for 3 stars and tier value 1 has rung 1 + 3 * 2 = 7; a row at 3 stars and
    // tier value 0 has rung 6 and finds it locked.
    return place.EntourageType == EntourageKind::Mentor || TierRarityToInt() < Rung(place);
}
int WrestlerData::GetTrainerSlotCountForWrestler() const
{
    int open = 0;
    for (int slot = 0; slot < PlacesOf(*this).Count(); ++slot) open += !IsTrainerSlotLockedForWrestler(slot);
    return open;
}
static int CountPlaces(const WrestlerData& row, int rung)
{
    const auto& places = PlacesOf(row);
    return int(std::count_if(places.begin(), places.end(), [&](const SSGroupData::Entourage& place) { return Rung(place) <= rung; }));
}
// Unlike GetTrainerSlotCountForWrestler, this compares rungs alone, so with two open trainer
// places and one mentor place within reach it gives 3, not 2.
int WrestlerData::GetAvailableEntourageSlot() const { return CountPlaces(*this, TierRarityToInt()); }

void WrestlerData::GetTrainerSlotRequirement(int slot, int& rarity, WrestlerTier& tier) const
{
    const auto& places = PlacesOf(*this);
    rarity = MiscParams::Instance().WrestlerRarityMax;
    tier = WrestlerTier::Gold;
    if (places.empty()) return;
    const SSGroupData::Entourage& place = places[size_t(std::clamp(slot, 0, places.Count() - 1))];
    rarity = place.TrainerSlotRarity;
    tier = place.TrainerSlotTier;
}
bool WrestlerData::GetRarityForRequiredTrainerCount(int count, int& rarity, WrestlerTier& tier) const
{
    // Rungs are tried star by star and, within a star count, tier by tier; the first that reaches
    // enough places wins. A count of 0 or less is met at once by 1 star.
    for (rarity = 1; rarity <= MiscParams::Instance().WrestlerRarityMax; ++rarity) {
        for (WrestlerTier candidate : All<WrestlerTier>()) {
            tier = candidate;
            if (CountPlaces(*this, WrestlerDataManager::TierRarityToInt(rarity, tier)) >= count) return true;
        }
    }
    // The loop leaves rarity one above the maximum, so both results are set again before false is
    // returned.
    rarity = MiscParams::Instance().WrestlerRarityMax;
    tier = WrestlerTier::Gold;
    return false;
}

// ---- Superstars that only subscribers may use

static Ptr<SubscriptionPrivilegeData> FindPrivilege(const WrestlerData& row)
{
    return SubscriptionPrivilegesDataManager::Instance().Find([&](const SubscriptionPrivilegeData& privilege) {
        return privilege.Type == SubsPrivilegeType::jqvs_access && privilege.Value == row.GroupID();
    });
}
// Nobody is kept out before the first-time flow is complete, and nothing is remembered from then.
bool WrestlerData::isJQVS() const
{
    // This answer is not stored: the flow may be completed later, and the next call then has to
    // search.
    if (!TutorialController::HasInstance() || !TutorialController::IsFTUEComplete()) return false;
    if (!m_isJQVS) m_isJQVS = bool(FindPrivilege(*this));
    return *m_isJQVS;
}
std::string WrestlerData::JqvsSubsGroupID() const
{
    if (!isJQVS()) return {};
    if (!m_subscription) {
        // Filled with an empty string first, so that a search that finds no group is remembered
        // too and not repeated.
        m_subscription.emplace();
        Ptr<SubscriptionPrivilegeData> privilege = FindPrivilege(*this);
        for (const Ptr<SubscriptionGroupData>& group : SubscriptionGroupDataManager::Instance().GetDatabase())
            if (privilege && group->PrivilegeIds.Contains(privilege->ID)) m_subscription = group->ID; // the last one counts
    }
    return *m_subscription;
}
bool WrestlerData::CanBeAccessedByPlayer() const { return PlayerInfoScript::Subscriptions().IsSubscriber(JqvsSubsGroupID()); }

// ---- Rungs

int WrestlerData::TierRarityToInt() const { return WrestlerDataManager::TierRarityToInt(Rarity(), Tier()); }
int WrestlerData::GetRarityTierLevel() const { return WrestlerDataManager::GetRarityLevelTier(Rarity(), Tier()); }
std::string WrestlerData::TierRarityToString() const { return WrestlerDataManager::TierRarityToString(Rarity(), Tier()); }
std::string WrestlerData::TierRarityToStringForSCS() const { return WrestlerDataManager::TierRarityToStringForSCS(Rarity(), Tier()); }

void WrestlerDataManager::TierRarityFromInt(int number, int& rarity, WrestlerTier& tier)
{
    // Undoes TierRarityToInt: 7 gives 7 / 3 + 1 = 3 stars and 7 % 3 = tier value 1. The number
    // must not be negative, since division truncates towards zero: -1 would give 1 star and tier
    // value -1.
    rarity = number / TIERS + 1;
    tier = WrestlerTier(number % TIERS);
}
std::string WrestlerDataManager::TierRarityToString(int rarity, WrestlerTier tier)
{
    if (!IsDefined(tier)) return {};
    return ZQXLocalization::FillTag("!!RARITY_" + ToUpper(NameOf(tier)), "<rarity>", std::to_string(rarity));
}
std::string WrestlerDataManager::TierRarityToString(int number)
{
    int rarity;
    WrestlerTier tier;
    TierRarityFromInt(number, rarity, tier);
    return TierRarityToString(rarity, tier);
}
std::string WrestlerDataManager::TierRarityToStringForSCS(int rarity, WrestlerTier tier)
{
    return std::to_string(rarity) + "_star_" + ToLower(NameOf(tier));
}
std::string WrestlerTIerExtensions::ToLocalizedString(WrestlerTier tier)
{
    return IsDefined(tier) ? ZQXLocalization::Get("!!TIER_" + ToUpper(NameOf(tier))) : std::string();
}

// ---- The table

Ptr<WrestlerData> WrestlerDataManager::GetData(std::string_view id)
{
    Ptr<WrestlerData> row = DataManager::GetData(id);
    // The id is tried as it stands first and translated only if that finds nothing, so a short id
    // needs no mapping. Naming DataManager calls the base version and keeps this one from calling
    // itself.
    return row ? row : DataManager::GetData(WrestlerMappingLTSDataManager::Instance().Translate(id));
}

void WrestlerDataManager::Clear()
{
    DataManager::Clear();
    // The keys are views of the rows' own text and the lists hold rows, so the index has to go
    // whenever the table goes.
    m_byGroup.clear();
}
void WrestlerDataManager::PostLoad()
{
    // Rows are added in table order, which is what lets FindRung return the first of several on
    // one rung.
    for (const Ptr<WrestlerData>& row : GetDatabase()) m_byGroup.Make(row->GroupID()).push_back(row);
}
Ptr<WrestlerData> WrestlerDataManager::FindRung(std::string_view groupID, int rung)
{
    const List<Ptr<WrestlerData>>* rows = m_byGroup.Find(groupID);
    return rows ? rows->Find([&](const Ptr<WrestlerData>& row) { return row->TierRarityToInt() == rung; }) : nullptr;
}

template <class Number>
static Number NumberOr(std::string_view text, Number otherwise)
{
    Number number;
    // The default's type decides how the text is parsed: int for GetIntValue, float for
    // GetFloatValue. The local number has no start value and is read only after a successful
    // parse.
    return TryParseNumber(text, number) ? number : otherwise;
}
int WrestlerData::GetIntValue(std::string_view text, int otherwise) { return NumberOr(text, otherwise); }
float WrestlerData::GetFloatValue(std::string_view text, float otherwise) { return NumberOr(text, otherwise); }
bool WrestlerData::GetBoolValue(std::string_view text) { return TFUtils::GetBoolValue(text); }
