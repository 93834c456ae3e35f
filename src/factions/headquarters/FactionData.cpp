#include "factions/headquarters/FactionData.h"

#include "app/profile/LKPlayerData.h"
#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "core/TFUtils.h"
#include "engine/core/Guard.h"
#include "factions/expeditions/FactionPROfficeData.h"
#include "factions/FactionEvents.h"
#include "tutorial/TutorialController.h"

FactionData::FactionData() : PlayerFactionPROffice(New<FactionPROfficeData>()) {}

void FactionInventoryData::LoadFromDict(const Value& inventory)
{
    Map<std::string, int> amounts;
    const Value list = TFUtils::LoadList(inventory, "items");
    for (const Value& item : list.List()) amounts.Set(TFUtils::LoadString(item, "id", "None"), TFUtils::LoadInt(item, "quantity", 0));
    items = std::move(amounts);
    onUpdateData();
}

void FactionHeadOfficeLockboxData::LoadFromDict(const Value& lockbox)
{
    UserPoint = TFUtils::LoadInt(lockbox, "user_point", -1);
    LockBoxPoint = TFUtils::LoadInt(lockbox, "lockbox_point", 0);
    ICMultiplayerEvent::onProcessHeadOfficeStateChanged();
}

// Whoever has claimed the reward of these lessons knows them, on whatever device.
static void SkipLessonsOfOutings()
{
    const Ref<TutorialController>& lessons = TutorialController::Instance();
    if (!lessons || lessons->IsBlockComplete("FactionR23_PROffice_P2")) return;
    for (const char* block : {"FactionR23_PROffice_P1", "FactionR23_PROffice_P2"}) lessons->CompleteBlock(block);
}

void FactionData::LoadFromDict(const Value& record)
{
    const int oldCredit = TFUtils::LoadInt(record, "faction_currency"), credit = TFUtils::LoadInt(record, "r47_faction_currency");
    PlayerInfoScript::Player().SetFactionCredit(oldCredit);
    PlayerInfoScript::Resources().SetCurrency("R47_FactionCurrency", credit);
    if (const Value inventory = TFUtils::TryLoadDict(record, "inventory"); inventory.IsMap())
        playerFactionInventorydata.LoadFromDict(inventory);
    if (const Value store = TFUtils::TryLoadDict(record, "merch_store"); store.IsMap()) // the rest counts without it
        Guarded("the faction's merchandise", [&] { PlayerFactionMerchStoreData.LoadFromDict(store); });
    if (TFUtils::LoadInt(record, "claimed_tutorial_reward", 0) == 1) SkipLessonsOfOutings();
    UpdateFromDict(record);
}

void FactionData::UpdateFromDict(const Value& changes)
{
    if (const Value outings = TFUtils::TryLoadDict(changes, "pr_office"); outings.IsMap())
        PlayerFactionPROffice->LoadFromDict(outings, /*mayTeach=*/true);
    if (const Value office = TFUtils::TryLoadDict(changes, "head_office"); office.IsMap())
        if (const Value lockbox = TFUtils::TryLoadDict(office, "lockbox"); lockbox.IsMap()) lockboxData.LoadFromDict(lockbox);
    last_update = TFUtils::LoadLong(changes, "last_update", last_update);
}
