// FlagManager: what the player does with flags and slots, and what the server says to that.
#include "analytics/LKAnalyticsTransaction.h"
#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "app/profile/PlayerRequests.h"
#include "core/TFUtils.h"
#include "core/ZQXLocalization.h"
#include "items/CurrencyData.h"
#include "items/EquipmentReports.h"
#include "items/EquipmentRequests.h"
#include "items/flags/FlagManager.h"
#include "net/RequestBuilder.h"
#include "pvp/VersusRequests.h"
#include "superstars/roster/RosterInventoryController.h"
#include "tutorial/TutorialController.h"
#include "tutorial/TutorialDataManager.h"
#include "ui/stack/UIManager.h"

using Action = LKAnalyticsManager::FlagAction;

// ---- The tutorial

bool FlagManager::IsTaught() { return TutorialController::HasInstance() && TutorialController::Instance()->IsFlagTutorialActive(); }

std::string FlagManager::GetTaught(std::string_view step)
{
    const Ptr<TutorialState> state = TutorialDataManager::Instance().GetData(step, true);
    return state ? state->TargetId(1).value_or("") : "";
}

bool FlagManager::CanStartFlagTutorial() const
{
    if (TutorialController::IsTeaching() || !As<RosterInventoryController>(UIManager::Instance()->TopScreen())) return false;
    const std::string slot = GetTaught(tutorialStepForFlagSlot), flag = GetTaught(tutorialStepForFlag);
    return !slot.empty() && !GetFlagSlot(slot) && !flag.empty() && !GetUserFlag(flag);
}

// The server settles the tutorial when it has ended, so until then the prices are taken here.
static void ChargeLocally(
    const List<Ptr<CurrencyData>>& currencies, const List<int>& amounts, const char* description, const std::string& nameKey)
{
    const auto why = LKAnalyticsTransaction::Make("progression", description, ValueMap{{"context", ZQXLocalization::Get(nameKey)}});
    for (size_t i = 0; i < currencies.size() && i < amounts.size(); ++i)
        if (currencies[i]) PlayerInfoScript::Resources().ConsumeCurrencyFromInventoryLocal(currencies[i]->ID, amounts[i], why);
}
static void ChargeLocally(const FlagData& row, const char* description)
{
    ChargeLocally(row.costCurrency.value_or(List<Ptr<CurrencyData>>()), row.cost, description, row.name);
}

// ---- What the player does

void FlagManager::PurchaseFlag(const Ptr<FlagData>& row)
{
    if (IsTaught()) {
        ChargeLocally(*row, "Action_Perk_Unlock");
        return OnPurchaseFlagCallback(ValueMap{
            {"flag_id", GetTaught(tutorialStepForFlag)}, {"level", 1}, {"STime", UserFlagData::kNoTime}, {"ETime", UserFlagData::kNoTime}});
    }
    if (!GetUserFlag(row->ID) && IsEnoughCurrencyFlag(*row) && row->IsFlagAvailable())
        Multiplayer::ExecuteWithBlocking(Multiplayer::PurchaseFlag(row->ID, row->level));
}

void FlagManager::UpgradeFlag(const Ptr<FlagData>& next)
{
    if (!GetUserFlag(next->ID)) return;
    if (IsTaught()) {
        ChargeLocally(*next, "Action_Perk_Upgrade");
        return OnUpgradeFlagCallback(ValueMap{{"flag_id", GetTaught(tutorialStepForFlag)}, {"level", 2}});
    }
    if (IsEnoughCurrencyFlag(*next) && next->IsFlagAvailable())
        Multiplayer::ExecuteWithBlocking(Multiplayer::UpgradeFlag(next->ID, next->level));
}

void FlagManager::EquipFlag(const Ptr<FlagSlot>& slot, const Ptr<UserFlagData>& flag)
{
    if (IsTaught())
        return OnEquipFlagCallback(ValueMap{{"flag_id", GetTaught(tutorialStepForEquip)}, {"slot_id", GetTaught(tutorialStepForFlagSlot)}});
    if (slot && slot->flagSlotData && flag && flag->flagData)
        Multiplayer::ExecuteWithBlocking(Multiplayer::EquipFlag(flag->flagData->ID, slot->flagSlotData->ID));
}

void FlagManager::UnequipFlag(const Ptr<FlagSlot>& slot)
{
    if (slot && slot->flagSlotData) Multiplayer::ExecuteWithBlocking(Multiplayer::UnequipFlag(slot->flagSlotData->ID));
}

void FlagManager::UnlockFlagSlot(const Ptr<FlagSlotData>& row)
{
    if (IsTaught()) {
        OnUnlockFlagSlotCallback(ValueMap{{"slot_id", GetTaught(tutorialStepForFlagSlot)}});
        return ChargeLocally(row->costCurrency(), row->cost, "Action_Slot_Unlock", row->name);
    }
    if (IsEnoughCurrencySlot(*row) && IsEnoughLevelSlot(*row)) Multiplayer::ExecuteWithBlocking(Multiplayer::UnlockFlagSlot(row->ID));
}

void FlagManager::SaveVersusFlags() const { Multiplayer::ExecuteWithBlocking(Multiplayer::VersusSetFlags(GenerateVersusFlagData())); }

void FlagManager::AskAgainIfExpired()
{
    const Ptr<FlagManager>& own = PlayerInfoScript::Resources().playerFlagManager;
    const auto isOver = [&](const Ptr<UserFlagData>& flag) { return !flag->IsStillAvailable(own->IsFlagEquiped(flag)); };
    if (own && !IsTaught() && own->userFlags.Any(isOver)) Multiplayer::GetPerkR43()->Execute();
}

// ---- What the server answers

// The tutorial has told its prices already.
static void ReportCosts(const List<Ptr<CurrencyData>>& currencies, const Ptr<FlagData>& flag, const Ptr<FlagSlotData>& slot, Action action)
{
    const List<int>& amounts = flag ? flag->cost : slot->cost;
    for (size_t i = 0; !FlagManager::IsTaught() && i < currencies.size() && i < amounts.size(); ++i) {
        if (!currencies[i]) continue;
        const int64_t now = PlayerInfoScript::Resources().GetCurrencyAmount(currencies[i]->ID);
        LKAnalyticsManager::TrackFlagSystemCurrencyTransaction(*currencies[i], flag, slot, -amounts[i], now, action);
        LKAnalyticsManager::TrackFlagCurrency(*currencies[i], now);
    }
}
static void ReportFlag(const Ptr<FlagData>& flag, Action action)
{
    LKAnalyticsManager::TrackFlagEvent(flag, nullptr, action);
    ReportCosts(flag->costCurrency.value_or(List<Ptr<CurrencyData>>()), flag, nullptr, action);
}

static int64_t TimeIn(const Value& news, std::string_view key) { return TFUtils::LoadLong(news, key, UserFlagData::kNoTime); }

void FlagManager::OnPurchaseFlagCallback(const Value& news)
{
    const auto flag = New<UserFlagData>(TFUtils::LoadString(news, "flag_id", ""), TFUtils::LoadInt(news, "level", 0),
        TFUtils::LoadLong(news, "STime"), TFUtils::LoadLong(news, "ETime"), TimeIn(news, "RemainTime"), TimeIn(news, "EquipTime"));
    if (flag->flagData) {
        AddFlag(flag);
        ReportFlag(flag->flagData, Action::Unlock);
    }
    currentUpgradeFlagToLevel = 0;
}

void FlagManager::OnUpgradeFlagCallback(const Value& news)
{
    const std::string id = TFUtils::LoadString(news, "flag_id", "");
    const Ptr<UserFlagData> flag = GetUserFlag(id);
    const Ptr<FlagData> level = FlagDataManager::Instance().GetFlag(id, TFUtils::LoadInt(news, "level", 0));
    if (!flag || !level) return;
    const Ptr<FlagData> before = flag->flagData;
    ReportFlag(level, Action::Upgrade);
    UpdateFlagDataToNewLevel(level);
    OnFlagUpgradeEvent(before, flag);
    if (level->effectType == FlagEffectType::VERSUS) SaveVersusFlags();
}

void FlagManager::OnEquipFlagCallback(const Value& news)
{
    const Ptr<FlagSlot> slot = GetFlagSlot(TFUtils::LoadString(news, "slot_id", ""));
    const Ptr<UserFlagData> flag = GetUserFlag(TFUtils::LoadString(news, "flag_id", ""));
    if (!slot || !flag) return;
    flag->UpdateFlagEquipTime(TimeIn(news, "RemainTime"), TimeIn(news, "EquipTime"));
    slot->EquipFlagToSlot(flag);
    LKAnalyticsManager::TrackFlagEvent(flag->flagData, slot->flagSlotData, Action::Equip);
    OnFlagEquippedEvent(slot);
    if (flag->flagData->effectType == FlagEffectType::VERSUS) SaveVersusFlags();
}

void FlagManager::OnUnequipFlagCallback(const Value& news)
{
    const Ptr<FlagSlot> slot = GetFlagSlot(TFUtils::LoadString(news, "slot_id", ""));
    if (!slot) return;
    slot->UnequipFlagInSlot();
    OnFlagUnequippedEvent(slot);
}

void FlagManager::OnUnlockFlagSlotCallback(const Value& news)
{
    const Ptr<FlagSlotData> row = FlagSlotDataManager::Instance().GetSlot(TFUtils::LoadString(news, "slot_id", ""));
    if (!row) return;
    const Ptr<FlagSlot> slot = AddFlagSlot(row);
    LKAnalyticsManager::TrackFlagSlotEvent(row, Action::Unlock);
    ReportCosts(row->costCurrency(), nullptr, row, Action::Unlock);
    OnFlagSlotUnlockedEvent(slot);
}

void FlagManager::OnReduceTimeFlagCallback(const Value& news)
{
    if (const Ptr<UserFlagData> flag = GetUserFlag(TFUtils::LoadString(news, "flag_id", "")))
        flag->UpdateEndTime(TFUtils::LoadLong(news, "ETime"));
}

void FlagManager::AddGrantedFlags(const Value& flags)
{
    for (const auto& [id, record] : flags.Map())
        if (const Ptr<UserFlagData> flag = ReadFlag(id, record)) {
            flag->UpdateFlagEquipTime(UserFlagData::kNoTime, UserFlagData::kNoTime);
            AddFlag(flag);
        }
}

void FlagManager::AddGrantedSlots(const Value& slots)
{
    for (const auto& [id, unused] : slots.Map())
        if (const Ptr<FlagSlotData> row = FlagSlotDataManager::Instance().GetSlot(id)) AddFlagSlot(row);
}
