/*
 * Turns a saved state into flags and slots, answers what is owned, on offer and in force in a
 * battle, and writes the equipped part back in the form it was read from. Flags live in one list,
 * slots in two, split by duration; a slot refers to a flag of the first list, so flags have to be
 * loaded before slots. Battle queries pick the slots that count for a mode, collect their boosts
 * and let FilterFlagBoost settle duplicates. Changes edit these lists in place, and some of them
 * then raise an event for the listeners.
 */
#include "items/flags/FlagManager.h"

#include "app/profile/GameStateData.h"
#include "app/profile/LKPlayerData.h"
#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "battle/rules/BoostItem.h"
#include "campaign/ChapterData.h"
#include "core/TFUtils.h"
#include "engine/core/Json.h"
#include "items/CurrencyData.h"
#include "items/flags/FlagUI.h"

#include <algorithm>

// ---- Reading and writing. An opponent's state was written by another player's game, so anything in it may be wrong.

Ptr<UserFlagData> FlagManager::ReadFlag(std::string_view id, const Value& record)
{
    // A damaged record costs only itself: the constructor skips a null result and goes on with the
    // next flag.
    if (!record.IsMap()) return nullptr;
    // A time that is missing from the record becomes kNoTime, which keeps it apart from a real
    // time of 0.
    const auto time = [&](std::string_view key) { return TFUtils::LoadLong(record, key, UserFlagData::kNoTime); };
    const int level = TFUtils::LoadInt(record, "Level", 0);
    const auto flag = New<UserFlagData>(id, level, time("STime"), time("ETime"), time("RemainTime"), time("EquipTime"));
    // The id and level may match no row of the tables. Dropping such a flag here lets later code
    // such as GetAllAvailableFlag read flagData of a loaded flag without a test.
    return flag->flagData ? flag : nullptr;
}

FlagManager::FlagManager(const Value& state)
{
    if (!state.IsMap()) return;
    if (const Value* flags = state.Find("flags"); flags && flags->IsMap())
        for (const auto& [id, record] : flags->Map())
            if (Ptr<UserFlagData> flag = ReadFlag(id, record)) userFlags.Add(flag);

    // Slots come second because each one looks up its flag by id with GetUserFlag, which searches
    // the list filled just above.
    const Value* slots = state.Find("slots");
    if (!slots || !slots->IsList()) return;
    for (const Value& record : slots->List()) {
        if (!record.IsMap()) continue;
        // When the flag named by "equip" was dropped or never listed, the lookup gives null and
        // the slot is still added, just without a flag.
        const auto slot = New<FlagSlot>(TFUtils::LoadString(record, "slot_id", ""), GetUserFlag(TFUtils::LoadString(record, "equip", "")));
        // The row also decides which of the two lists the slot goes to, so a slot without one
        // cannot be filed.
        if (slot->flagSlotData) SlotsOf(slot->flagSlotData->durationType).Add(slot);
    }
}

Value FlagManager::WriteState(FlagEffectType mode, std::optional<int64_t> endInTimedSlots) const
{
    ValueList slots;
    ValueMap flags;
    for (const Ptr<FlagSlot>& slot : GetFlagSlotByGameMode(mode)) {
        // Dereferenced without a test: this relies on GetFlagSlotByGameMode leaving out slots that
        // are not active, and so on IsActive being false for a slot without a flag.
        const UserFlagData& flag = *slot->equippedFlag;
        const std::string& id = flag.flagData->ID;
        const bool isTimed = slot->flagSlotData->durationType == FlagDurationType::Time;
        // The given end replaces only that of timed slots. A permanent slot keeps its flag's own
        // end time, as does every slot when no end is given.
        const int64_t end = isTimed ? endInTimedSlots.value_or(flag.endTime) : flag.endTime;
        slots.push_back(ValueMap{{"slot_id", slot->flagSlotData->ID}, {"equip", id}});
        // RemainTime and EquipTime are not written, so ReadFlag fills them with kNoTime when this
        // state is loaded again.
        flags.Set(id, ValueMap{{"FlagId", id}, {"Level", flag.flagData->level}, {"STime", flag.startTime}, {"ETime", end}});
    }
    return ValueMap{{"slots", std::move(slots)}, {"flags", std::move(flags)}};
}

std::string FlagManager::GenerateVersusFlagData() const { return Json::Write(WriteState(FlagEffectType::VERSUS, std::nullopt)); }

// The flags must not have expired when the replay is watched.
Value FlagManager::GenerateFlagDataForSaveReplay(FlagEffectType mode) const
{
    // Counted in months, as AddMonths expects: 50 * 12 = 600.
    constexpr int kFiftyYears = 50 * 12;
    return WriteState(mode, TFUtils::ServerTimeUtc().AddMonths(kFiftyYears).ToUnixMilliseconds());
}

// ---- What is owned

FlagManager::Slots FlagManager::AllSlots() const
{
    // The list is a copy but its slots are shared. Emptying a slot through it works, as ClearFlags
    // does, while adding or removing entries leaves the two member lists untouched.
    Slots slots = permanentSlots;
    slots.AddAll(timedSlots);
    return slots;
}

Ptr<UserFlagData> FlagManager::GetUserFlag(std::string_view id) const
{
    return userFlags.Find([&](const Ptr<UserFlagData>& flag) { return flag->IsThisFlag(id); });
}

Ptr<FlagSlot> FlagManager::GetFlagSlot(std::string_view id) const
{
    return AllSlots().Find([&](const Ptr<FlagSlot>& slot) { return slot->IsThisSlot(id); });
}

FlagManager::Slots FlagManager::GetFlagSlotByGameMode(FlagEffectType mode) const
{
    Slots slots = AllSlots();
    slots.RemoveIf([&](const Ptr<FlagSlot>& slot) { return !slot->IsMatchGameMode(mode) || !slot->IsActive(); });
    return slots;
}

bool FlagManager::IsFlagEquiped(const Ptr<UserFlagData>& flag) const
{
    if (!flag || !flag->flagData) return false;
    // A flag is looked for only in the slots of its own duration, so the list has to agree with
    // the durationType of its row.
    const Slots& slots = flag->flagData->durationType == FlagDurationType::Time ? timedSlots : permanentSlots;
    return slots.Any([&](const Ptr<FlagSlot>& slot) { return slot->IsActive() && slot->Holds(*flag); });
}

// ---- What is on offer

List<Ptr<FlagUI>> FlagManager::GetAllAvailableFlag(FlagEffectType mode, FlagDurationType duration) const
{
    List<Ptr<FlagUI>> entries;
    for (const Ptr<FlagData>& row : FlagDataManager::Instance().GetAllLowestLevelFlag(mode, duration)) {
        bool isOwned = false;
        for (const Ptr<UserFlagData>& flag : userFlags) {
            if (!flag->IsThisFlag(row->ID) || flag->flagData->effectType != mode || flag->flagData->durationType != duration) continue;
            // Set before the next test, so that an owned flag which is equipped or has run out is
            // left out entirely instead of being offered below as a new one.
            isOwned = true;
            if (!IsFlagEquiped(flag) && flag->IsStillAvailable(false)) entries.Add(New<FlagUI>(flag, true, false));
        }
        if (!isOwned && row->IsFlagAvailable()) entries.Add(New<FlagUI>(row));
    }
    return entries;
}

// One that can be bought, or is owned and has not expired.
bool FlagManager::HasTimedFlagFor(FlagEffectType mode) const
{
    const Ptr<FlagManager>& player = PlayerInfoScript::Resources().playerFlagManager;
    return FlagDataManager::Instance().GetAllLowestLevelFlag(mode, FlagDurationType::Time).Any([&](const Ptr<FlagData>& row) {
        // Tested before ownership: a row that is not available does not count for the mode, even
        // if the flag is owned.
        if (!row->IsFlagAvailable()) return false;
        const Ptr<UserFlagData> owned = GetUserFlag(row->ID);
        // Whether the flag is equipped is asked of the player's own manager; without one it counts
        // as not equipped.
        return !owned || owned->IsStillAvailable(player && player->IsFlagEquiped(owned));
    });
}

List<Ptr<FlagSlotData>> FlagManager::GetAllAvailableSlot() const
{
    List<FlagEffectType> activeModes;
    for (FlagEffectType mode : All<FlagEffectType>())
        if (mode != FlagEffectType::COUNT && HasTimedFlagFor(mode)) activeModes.Add(mode);
    List<Ptr<FlagSlotData>> rows = FlagSlotDataManager::Instance().GetAllActiveFlagSlot(activeModes);

    const std::string taught = IsTaught() ? GetTaught(tutorialStepForFlagSlot) : "";
    if (const int place = rows.FindIndex([&](const Ptr<FlagSlotData>& row) { return row->ID == taught; }); place >= 0) {
        // The taught slot trades places with the first and the sort below is skipped. With rows A,
        // B, C and C taught, the result is C, B, A.
        std::swap(rows.front(), rows[size_t(place)]);
        return rows;
    }

    // Timed slots come first, then the order of the modes in their enum. Being stable, the sort
    // keeps rows that tie on both in the order in which they were delivered.
    std::stable_sort(rows.begin(), rows.end(), [](const Ptr<FlagSlotData>& a, const Ptr<FlagSlotData>& b) {
        if (a->durationType != b->durationType) return a->durationType == FlagDurationType::Time;
        return a->effectType < b->effectType;
    });
    return rows;
}

FlagManager::Flags FlagManager::GetAllNextFlag(const FlagData& row)
{
    Flags higher;
    // Each row is wrapped in a UserFlagData only because the sort works on those. Nothing is added
    // to what the player owns.
    for (const Ptr<FlagData>& other : FlagDataManager::Instance().GetAllFlag(row.ID))
        if (other->level > row.level) higher.Add(New<UserFlagData>(other));
    return SortUserFlagLevel(higher);
}

Ptr<FlagData> FlagManager::GetNextLevelFlag(const FlagData& row)
{
    const Flags higher = GetAllNextFlag(row);
    // The nearest higher level, not necessarily the next number: with levels 1, 2 and 4, a row of
    // level 2 leads to 4. Null means that the row is at its highest level.
    return higher.empty() ? nullptr : higher.front()->flagData;
}

FlagManager::Flags& FlagManager::SortUserFlagLevel(Flags& flags)
{
    // Sorts the caller's list itself and hands the same list back. Every entry needs its flagData
    // here.
    std::stable_sort(flags.begin(), flags.end(),
        [](const Ptr<UserFlagData>& a, const Ptr<UserFlagData>& b) { return a->flagData->level < b->flagData->level; });
    return flags;
}

// A price with an unknown currency or a missing amount cannot be paid.
static bool CanPay(const List<Ptr<CurrencyData>>& currencies, const List<int>& amounts)
{
    // Two currencies with one amount fail here, which also keeps amounts[i] in range below.
    // Surplus amounts are ignored, and an empty list of currencies counts as payable.
    if (amounts.size() < currencies.size()) return false;
    for (size_t i = 0; i < currencies.size(); ++i)
        if (!currencies[i] || PlayerInfoScript::Resources().GetCurrencyAmount(currencies[i]->ID) < amounts[i]) return false;
    return true;
}

bool FlagManager::IsEnoughCurrencyFlag(const FlagData& row) { return row.costCurrency && CanPay(*row.costCurrency, row.cost); }

bool FlagManager::IsEnoughCurrencySlot(const FlagSlotData& row)
{
    // A slot without a currency text counts as not affordable, whereas CanPay alone would accept
    // an empty price.
    return !row.CostCurrencyString.empty() && CanPay(row.costCurrency(), row.cost);
}

bool FlagManager::IsEnoughLevelSlot(const FlagSlotData& row) { return PlayerInfoScript::Player().GetPlayerRank() >= row.availableAtLevel; }

// ---- In a battle

FlagManager::Slots FlagManager::SlotsInBattle(FlagEffectType mode) const
{
    if (mode == FlagEffectType::FACTION_BOSS) return {};
    return GetFlagSlotByGameMode(mode);
}

// Some flags work in certain books of the campaign only. Empty outside the campaign.
static std::string CurrentBook(FlagEffectType mode)
{
    if (mode != FlagEffectType::PVE) return {};
    const Ptr<ChapterData> chapter = PlayerInfoScript::State().CurrentActiveQuestChapter;
    return chapter ? std::string(chapter->BookID()) : "";
}

FlagManager::Boosts FlagManager::GetUserFlagBoosts(FlagEffectType mode) const
{
    Boosts boosts;
    for (const Ptr<FlagSlot>& slot : SlotsInBattle(mode)) boosts.AddAll(slot->GetSlotBoosts(CurrentBook(mode)));
    return FilterFlagBoost(boosts);
}

List<Ptr<BoostData>> FlagManager::GetUserFlagBoostsForSpeedUp(FlagEffectType mode) const
{
    List<Ptr<BoostData>> rows;
    for (const Ptr<FlagSlot>& slot : SlotsInBattle(mode))
        rows.AddAll(slot->GetSlotBoosts(Boost_Bonus_Types::BattleSpeedUp, CurrentBook(mode)));
    // Not passed through FilterFlagBoost, so equal speed boosts from two slots are both returned.
    return rows;
}

FlagManager::Boosts FlagManager::GetUserFlagBoostsForReplay() const
{
    Boosts boosts;
    // Takes the slots without the mode and activity tests of GetFlagSlotByGameMode, so slots that
    // are not active are asked for their boosts too.
    for (const Ptr<FlagSlot>& slot : AllSlots()) boosts.AddAll(slot->GetSlotBoosts(""));
    return FilterFlagBoost(boosts);
}

List<Ptr<FlagData>> FlagManager::GetUserFlagIcon(FlagEffectType mode) const
{
    List<Ptr<FlagData>> rows;
    for (const Ptr<FlagSlot>& slot : SlotsInBattle(mode))
        if (const Ptr<FlagData> row = slot->GetSlotIcon(CurrentBook(mode))) rows.Add(row);
    return rows;
}

List<std::string> FlagManager::GetUserFlagDec(FlagEffectType mode) const
{
    List<std::string> keys;
    for (const Ptr<FlagSlot>& slot : GetFlagSlotByGameMode(mode))
        if (std::string key = slot->GetDec(); !key.empty()) keys.Add(std::move(key));
    return keys;
}

FlagManager::Boosts FlagManager::GetAIFlagBoosts(FlagEffectType) const
{
    Boosts boosts;
    for (const Ptr<UserFlagData>& flag : userFlags) boosts.AddAll(flag->GetFlagBoosts(""));
    return FilterFlagBoost(boosts);
}

List<Ptr<FlagData>> FlagManager::GetAIFlagIcon(FlagEffectType) const
{
    List<Ptr<FlagData>> rows;
    for (const Ptr<UserFlagData>& flag : userFlags)
        if (flag->flagData) rows.Add(flag->flagData);
    return rows;
}

List<std::string> FlagManager::GetAIFlagDec(FlagEffectType mode) const
{
    List<std::string> keys;
    // The description can be read directly because GetAIFlagIcon has already left out flags
    // without a row.
    for (const Ptr<FlagData>& row : GetAIFlagIcon(mode)) keys.Add(row->description);
    return keys;
}

bool FlagManager::IsRevertBoost(const BoostItem& boost) { return boost.bonus_type == Boost_Bonus_Types::DamageCaping; }

static bool IsStronger(const BoostItem& boost, const BoostItem& other)
{
    const int *value = std::get_if<int>(&boost.value1), *otherValue = std::get_if<int>(&other.value1);
    // Only whole numbers can be ranked. For other values neither boost is stronger, so
    // FilterFlagBoost keeps the one it met first.
    if (!value || !otherValue) return false;
    // Of two DamageCaping boosts with 30 and 20 the 20 wins; for other types the 30 does. Equal
    // values are not stronger, so the earlier boost stays.
    return FlagManager::IsRevertBoost(boost) ? *value < *otherValue : *value > *otherValue;
}

FlagManager::Boosts FlagManager::FilterFlagBoost(const Boosts& boosts)
{
    Boosts kept;
    for (const Ptr<BoostItem>& boost : boosts) {
        // Compares with what is kept so far. For equal boosts of 5, 8 and 6, the 5 is added, the 8
        // takes its place and the 6 is dropped, so one entry remains at the position of the first.
        const int same = kept.FindIndex([&](const Ptr<BoostItem>& known) { return boost->IsTheSameBoost(*known); });
        if (same < 0 || boost->bonus_type == Boost_Bonus_Types::FFWarscoreIncreasePerc) kept.Add(boost); // war score adds up
        else if (IsStronger(*boost, *kept[size_t(same)])) kept[size_t(same)] = boost;
    }
    return kept;
}

// ---- Changes

void FlagManager::AddFlag(const Ptr<UserFlagData>& flag)
{
    // A flag that is already owned returns before the event, so listeners hear of real additions
    // only.
    if (userFlags.Any([&](const Ptr<UserFlagData>& owned) { return owned->IsSameFlag(*flag); })) return;
    userFlags.Add(flag);
    // Raised after the flag is in the list, so a listener that looks it up finds it.
    OnNewFlagAddedEvent(flag);
}

Ptr<UserFlagData> FlagManager::UpdateFlagDataToNewLevel(const Ptr<FlagData>& level)
{
    const Ptr<UserFlagData> flag = GetUserFlag(level->ID);
    // Changes the owned object in place, so whoever shares the pointer sees the new level. No
    // event is raised here; telling the listeners is left to the caller.
    if (flag) flag->UpdateFlagData(level);
    return flag;
}

Ptr<FlagSlot> FlagManager::AddFlagSlot(const Ptr<FlagSlotData>& row)
{
    Slots& slots = SlotsOf(row->durationType);
    // Looking in one list is enough, since the duration of the row decides where its slot is
    // stored.
    if (slots.Any([&](const Ptr<FlagSlot>& slot) { return slot->IsThisSlot(row->ID); })) return nullptr;
    slots.Add(New<FlagSlot>(row, nullptr));
    return slots.back();
}

// A flag may also expire in the list from which the slot is being filled, while a good one sits in the slot.
void FlagManager::UpdateExpireFlag(const Ptr<UserFlagData>& flag, const Ptr<FlagSlot>& slot, bool isTop)
{
    if (slot && slot->Holds(*flag)) {
        // The flag passed in may be another object than the owned one, so the owned entry is
        // looked up with IsSameFlag. This happens before the slot is emptied, while the flag still
        // counts as equipped.
        for (const Ptr<UserFlagData>& owned : userFlags) // notes that nothing is left, or it would be offered with its full time
            if (owned->IsSameFlag(*flag)) owned->GetFlagEquipTimeLeftSeconds(/*isEquipped=*/true);
        slot->UnequipFlagInSlot();
    }
    // Raised in either case, even when the slot did not hold the flag. If it did, listeners
    // already find the slot without it.
    OnFlagExpireEvent(flag, slot, isTop);
}

void FlagManager::ClearFlags()
{
    userFlags.clear();
    // The slots themselves stay owned. They are emptied so that none goes on holding a flag that
    // is no longer in the list. No event is raised.
    for (const Ptr<FlagSlot>& slot : AllSlots()) slot->UnequipFlagInSlot();
}

void FlagManager::ClearSlots()
{
    // Drops the slots together with what they hold, while userFlags keeps its flags.
    permanentSlots.clear();
    timedSlots.clear();
}

void FlagManager::FakeUserData()
{
    constexpr int64_t none = UserFlagData::kNoTime;
    const auto permanent = New<UserFlagData>("Permanent_Thorn_Perc", 2, none, none, none, none);
    const auto timed = New<UserFlagData>("Time_Damage_Perc", 1, 1516001993727, 1516105993727, none, none);
    // The flags are added to those already present, whereas the slot lists below are replaced.
    // AddFlag is bypassed, so there is no test for duplicates and no event.
    userFlags.Add(permanent);
    userFlags.Add(timed);
    permanentSlots = {New<FlagSlot>("Perm_1", permanent)};
    timedSlots = {New<FlagSlot>("Time_2", timed)};
}
