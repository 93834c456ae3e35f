#include "items/FlagManager.h"
#include "app/profile/GameStateData.h"
#include "app/profile/PlayerInfoScript.h"
#include "battle/rules/BoostItem.h"
#include "campaign/ChapterData.h"
#include "core/TFUtils.h"
#include "engine/core/Numbers.h"

bool UserFlagData::IsStillAvailable(bool isEquipped) const
{
    if (!flagData) return false;
    if (flagData->durationType == FlagDurationType::Permanent) return true;
    if (!flagData->IsFlagAvailable() || TFUtils::EpochTimeMillis() >= endTime) return false;
    return !flagData->TimeDeductType || GetFlagEquipTimeLeftSeconds(isEquipped) > 0;
}

int UserFlagData::GetFlagEquipTimeLeftSeconds(bool isEquipped) const
{
    if (remainingTimeLastEquip == -1 && startTimeEquip == -1) return ToInt(flagData->durationMinutes * 60.0);
    if (isEquipped) {
        const double end = double(startTimeEquip) + double(remainingTimeLastEquip); // the server's numbers might overflow a whole one
        remainingTimeCache = Saturate<int64_t>(end - double(TFUtils::EpochTimeMillis()));
    } else if (remainingTimeCache == -1) {
        remainingTimeCache = remainingTimeLastEquip;
    }
    return ToInt(double(remainingTimeCache / 1000));
}

static Ptr<UserFlagData> ReadFlag(std::string_view id, const Value& record)
{
    const Ptr<FlagData> row = record.IsMap() ? FlagDataManager::Instance().GetFlag(id, TFUtils::LoadInt(record, "Level", 0)) : nullptr;
    if (!row) return nullptr;
    auto time = [&](std::string_view key) { return record.Contains(key) ? TFUtils::LoadLong(record, key) : -1; };
    return New<UserFlagData>(UserFlagData{row, time("STime"), time("ETime"), time("RemainTime"), time("EquipTime")});
}

FlagManager::FlagManager(const Value& state)
{
    if (!state.IsMap()) return;
    if (const Value* flags = state.Find("flags"); flags && flags->IsMap())
        for (const auto& [id, record] : flags->Map())
            if (Ptr<UserFlagData> flag = ReadFlag(id, record)) userFlags.Add(flag);
    const Value* slots = state.Find("slots");
    if (!slots || !slots->IsList()) return;
    for (const Value& record : slots->List()) {
        const auto row = record.IsMap() ? FlagSlotDataManager::Instance().GetSlot(TFUtils::LoadString(record, "slot_id", "")) : nullptr;
        if (!row) continue;
        const auto slot = New<FlagSlot>(FlagSlot{row, GetUserFlag(TFUtils::LoadString(record, "equip", ""))});
        (row->durationType == FlagDurationType::Time ? timedSlots : permanentSlots).Add(slot);
    }
}

Ptr<UserFlagData> FlagManager::GetUserFlag(std::string_view id) const
{
    return userFlags.Find([&](const Ptr<UserFlagData>& flag) { return flag->IsThisFlag(id); });
}

List<Ptr<FlagSlot>> FlagManager::GetFlagSlotByGameMode(FlagEffectType mode) const
{
    List<Ptr<FlagSlot>> slots = permanentSlots;
    slots.AddAll(timedSlots);
    slots.RemoveIf([&](const Ptr<FlagSlot>& slot) { return !slot->IsMatchGameMode(mode) || !slot->IsActive(); });
    return slots;
}

FlagManager::Boosts FlagManager::GetUserFlagBoosts(FlagEffectType mode) const
{
    if (mode == FlagEffectType::FACTION_BOSS) return {};
    const Ptr<ChapterData> chapter = mode == FlagEffectType::PVE ? PlayerInfoScript::State().CurrentActiveQuestChapter : nullptr;
    Boosts boosts;
    for (const Ptr<FlagSlot>& slot : GetFlagSlotByGameMode(mode))
        boosts.AddAll(slot->equippedFlag->flagData->GetFlagBoosts(chapter ? chapter->BookID() : ""));
    return FilterFlagBoost(boosts);
}

FlagManager::Boosts FlagManager::GetAIFlagBoosts(FlagEffectType) const
{
    Boosts boosts;
    for (const Ptr<UserFlagData>& flag : userFlags)
        if (flag->flagData) boosts.AddAll(flag->flagData->GetFlagBoosts(""));
    return FilterFlagBoost(boosts);
}

// A cap on damage is the stronger the lower it is.
static bool IsStronger(const BoostItem& boost, const BoostItem& other)
{
    const int *value = std::get_if<int>(&boost.value1), *otherValue = std::get_if<int>(&other.value1);
    if (!value || !otherValue) return false;
    return boost.bonus_type == Boost_Bonus_Types::DamageCaping ? *value < *otherValue : *value > *otherValue;
}

FlagManager::Boosts FlagManager::FilterFlagBoost(const Boosts& boosts)
{
    Boosts kept;
    for (const Ptr<BoostItem>& boost : boosts) {
        const int same = kept.FindIndex([&](const Ptr<BoostItem>& known) { return boost->IsTheSameBoost(*known); });
        if (same < 0 || boost->bonus_type == Boost_Bonus_Types::FFWarscoreIncreasePerc) kept.Add(boost); // war score adds up
        else if (IsStronger(*boost, *kept[size_t(same)])) kept[size_t(same)] = boost;
    }
    return kept;
}
