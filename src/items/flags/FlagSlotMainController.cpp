#include "items/flags/FlagSlotMainController.h"

#include "app/home/MenuType.h"
#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "core/OptionalFields.h"
#include "core/TFUtils.h"
#include "engine/ui/ScrollView.h"
#include "items/flags/FlagBonusController.h"
#include "items/flags/FlagSlotTileScript.h"
#include "items/flags/FlagSlotUI.h"
#include "items/flags/FlagTileScript.h"
#include "items/ItemEvents.h"
#include "ui/stack/ScreenFacts.h"
#include "ui/stack/UIManager.h"
#include "ui/TemplateParts.h"

DESCRIBE(FlagSlotMainController)
{
    TEMPLATE("Prefabs/frontEnd_flag_slot_main");
    FIELDS(scroller, scrollRect, measuringBonus)
    OPTIONAL_FIELDS(slotHeightDefault, slotHeightLocked)
}

static const ScreenFacts s_facts("frontEnd_flag_slot_main", {.menusOnTop = {{MenuType::RBEEvent}}, .waitsFor = ScreenData::Perks});

bool FlagSlotTileData::IsThisSlot(std::string_view id, bool unlocked) const
{
    return flagSlotUI && flagSlotUI->isUnlocked == unlocked && flagSlotUI->flagSlot->IsThisSlot(id);
}

// ---- Coming and going. It follows the flags only while it is on top.

void FlagSlotMainController::Follow(bool isOn)
{
    if (flagManager) {
        flagManager->UnsubscribeFlagSlotUnlockedEvent(Bind(this, &FlagSlotMainController::OnSlotUnlocked));
        flagManager->UnsubscribeFlagUpgradeEvent(Bind(this, &FlagSlotMainController::OnFlagUpgraded));
        flagManager->UnsubscribeFlagExpireEvent(Bind(this, &FlagSlotMainController::OnEquipedFlagExpired));
    }
    ICMultiplayerEvent::onFlagsReplaced -= Bind(this, &FlagSlotMainController::OnFlagsReplaced);
    flagManager = PlayerInfoScript::Resources().playerFlagManager;
    if (!isOn || !flagManager) return;
    flagManager->SubscribeFlagSlotUnlockedEvent(Bind(this, &FlagSlotMainController::OnSlotUnlocked));
    flagManager->SubscribeFlagUpgradeEvent(Bind(this, &FlagSlotMainController::OnFlagUpgraded));
    flagManager->SubscribeFlagExpireEvent(Bind(this, &FlagSlotMainController::OnEquipedFlagExpired));
    ICMultiplayerEvent::onFlagsReplaced += Bind(this, &FlagSlotMainController::OnFlagsReplaced);
}

Routine FlagSlotMainController::PushRoutine(Ptr<ScreenInfo> info)
{
    m_rows.clear();
    Follow(true);
    FlagManager::AskAgainIfExpired();
    co_await UIScreen::PushRoutine(info);
}

void FlagSlotMainController::PostPush()
{
    scroller->myScroller->cellViewVisibilityChanged += Bind(this, &FlagSlotMainController::UpdateCellViewLayout);
    Populate();
    UIScreen::PostPush();
}

Routine FlagSlotMainController::PopRoutine()
{
    Follow(false);
    scroller->myScroller->cellViewVisibilityChanged -= Bind(this, &FlagSlotMainController::UpdateCellViewLayout);
    co_await UIScreen::PopRoutine();
}

void FlagSlotMainController::OnFocus()
{
    Follow(true);
    Populate();
    UIScreen::OnFocus();
}

void FlagSlotMainController::OnLostFocus()
{
    Follow(false);
    UIScreen::OnLostFocus();
}

void FlagSlotMainController::OnFlagsReplaced()
{
    Follow(true);
    Populate();
}

// ---- The list

void FlagSlotMainController::Populate()
{
    m_rows.clear();
    if (!flagManager) return;
    for (const Ptr<FlagSlotData>& place : flagManager->GetAllAvailableSlot()) {
        const Ptr<FlagSlot> owned = flagManager->GetFlagSlot(place->ID);
        const Ptr<FlagSlotTileData> row = New<FlagSlotTileData>();
        row->flagSlotUI = New<FlagSlotUI>(owned ? owned : New<FlagSlot>(place, nullptr), bool(owned));
        row->height = GetRowHeight(*row->flagSlotUI->flagSlot);
        row->DataPopulateCallback =
            Bind(this, [](FlagSlotMainController& self, Ref<ScrollerTileCellView>, Ptr<ScrollerDataBase> data, Ref<SceneObject> cell) {
                if (const Ref<FlagSlotTileScript> tile = cell->GetComponent<FlagSlotTileScript>())
                    tile->Populate(As<FlagSlotTileData>(data)->flagSlotUI, self.flagManager, &self);
            });
        m_rows.Add(row);
    }
    scroller->SetData(m_rows);
    scroller->Reset(/*keepPosition=*/true);
}

float FlagSlotMainController::GetRowHeight(const FlagSlot& slot)
{
    if (!FlagManager::IsEnoughLevelSlot(*slot.flagSlotData)) return slotHeightLocked;
    if (!slot.IsActive()) return slotHeightDefault;
    Switch(measuringBonus, true);
    const float height = TFUtils::CalculateSlotHeight(measuringBonus->MeasureRow(*slot.equippedFlag));
    Switch(measuringBonus, false);
    return height;
}

void FlagSlotMainController::UpdateCellViewLayout(const Ref<RecyclingCell>& cell)
{
    if (const Ref<FlagSlotTileScript> tile = cell->active ? cell->GetComponent<FlagSlotTileScript>() : nullptr) tile->ForceRebuildLayout();
}

void FlagSlotMainController::ResetScroller() { scroller->Reset(/*keepPosition=*/true); }

Ref<FlagSlotTileScript> FlagSlotMainController::GetSlotScript(std::string_view slotId) const
{
    for (const Ref<SceneObject>& cell : scroller->GetActiveCells())
        if (const Ref<FlagSlotTileScript> tile = cell->GetComponent<FlagSlotTileScript>(); tile && tile->IsThisSlot(slotId)) return tile;
    return nullptr;
}

void FlagSlotMainController::DisableEquipedFlagDimUI()
{
    for (const Ref<SceneObject>& cell : scroller->GetActiveCells())
        if (const Ref<FlagSlotTileScript> tile = cell->GetComponent<FlagSlotTileScript>(); tile && tile->GetFlagTile())
            tile->GetFlagTile()->OnHideDimUI();
}

// ---- News of the flags

Routine FlagSlotMainController::ShowUnlocked(Ptr<FlagSlot> slot)
{
    if (FlagManager::IsTaught()) co_await Seconds(0.1); // its reply comes within the tap, and its hand has to let go first
    if (!slot) co_return;
    const std::string& id = slot->flagSlotData->ID;
    for (const Ptr<FlagSlotTileData>& row : m_rows)
        if (row->flagSlotUI->IsThisUserSlotData(*slot->flagSlotData)) row->flagSlotUI->SetUserSlotDataAfterUnlock(slot);
    if (const Ref<FlagSlotTileScript> tile = GetSlotScript(id)) tile->PlayUnlockTween();
}

void FlagSlotMainController::OnFlagUpgraded(Ptr<FlagData> before, Ptr<UserFlagData> flag)
{
    UIManager::Instance()->QueuePush("frontEnd_flag_upgraded", New<ScreenInfo>(ScreenInfo{{"oldFlagData", before}, {"upgraded", flag}}));
}

void FlagSlotMainController::OnEquipedFlagExpired(Ptr<UserFlagData>, Ptr<FlagSlot>, bool)
{
    Populate();
    FlagManager::AskAgainIfExpired();
}

// ---- What the tutorial points at

Ref<FlagSlotTileScript> FlagSlotMainController::JumpTo(std::string_view slotId, bool unlocked)
{
    const int place = m_rows.FindIndex([&](const Ptr<FlagSlotTileData>& row) { return row->IsThisSlot(slotId, unlocked); });
    if (place < 0) return nullptr;
    scroller->myScroller->JumpTo(place);
    return GetSlotScript(slotId);
}

Ref<SceneObject> FlagSlotMainController::GetUnlockSlotButtonForTutorial(std::string_view, std::string_view slotId)
{
    const Ref<FlagSlotTileScript> tile = JumpTo(slotId, /*unlocked*/ false);
    return tile ? tile->GetUnlockButton() : nullptr;
}
Ref<SceneObject> FlagSlotMainController::GetPVESlotForTutorial(std::string_view, std::string_view slotId)
{
    const Ref<FlagSlotTileScript> tile = JumpTo(slotId, /*unlocked*/ true);
    return tile ? tile->GetEquipButton() : nullptr;
}
void FlagSlotMainController::PreventScroll() { scrollRect->SetComponentEnabled(false); }
void FlagSlotMainController::ResumeScroll() { scrollRect->SetComponentEnabled(true); }
