#include "items/flags/FlagSlotTileScript.h"

#include "core/OptionalFields.h"
#include "core/ZQXLocalization.h"
#include "engine/core/Text.h"
#include "engine/scene/Instantiate.h"
#include "engine/scene/Transform.h"
#include "engine/system/Preferences.h"
#include "engine/ui/Layout.h"
#include "engine/ui/MeshEffect.h"
#include "engine/ui/Text.h"
#include "items/flags/FlagCosts.h"
#include "items/flags/FlagManager.h"
#include "items/flags/FlagSlotMainController.h"
#include "items/flags/FlagSlotUI.h"
#include "items/flags/FlagTileScript.h"
#include "items/flags/FlagUI.h"
#include "ui/PlaySound.h"
#include "ui/popups/UIToolTipController.h"
#include "ui/stack/UIManager.h"
#include "ui/TemplateParts.h"
#include "ui/tweens/UITweenController.h"

DESCRIBE(FlagSlotTileScript)
{
    FIELDS(titleText, levelRequireText, aboutText, levelArea, emptyLabel, lockedArea, emptyArea, equipedArea, flagTilePrefab, newIcon,
        infoButton, costArea)
    FIELDS(unlockButton, equipButton, costs, unlockGrey)
    OPTIONAL_FIELDS(unlockableTween, newIconLoopTween, unlockTween, notEnoughTween, unlockVFX, unlockSound)
    BUTTONS(OnSelectFlag, OnUnlockSlot, OnClickInfo)
}

void FlagSlotTileScript::Populate(const Ptr<FlagSlotUI>& entry, const Ptr<FlagManager>& manager, const Ref<FlagSlotMainController>& screen)
{
    m_effect.Stop();
    isUnlockingAnimation = false;
    flagSlotUI = entry;
    flagManager = manager;
    flagSlotMainController = screen;
    FlagSlot& slot = *flagSlotUI->flagSlot;
    Write(titleText, ZQXLocalization::Get(slot.flagSlotData->name));
    if (!slot.IsActive()) slot.UnequipFlagInSlot(); // it has run out
    PopulateNewIcon();
    SetFlagSlotState(StateOf());
}

FlagSlotTileScript::FlagSlotState FlagSlotTileScript::StateOf() const
{
    if (!FlagManager::IsEnoughLevelSlot(*flagSlotUI->flagSlot->flagSlotData)) return FlagSlotState::LockByLevel;
    if (!flagSlotUI->isUnlocked) return FlagSlotState::LockByCurrency;
    return flagSlotUI->flagSlot->IsActive() ? FlagSlotState::Equiped : FlagSlotState::Empty;
}

bool FlagSlotTileScript::IsThisSlot(std::string_view id) const { return flagSlotUI && flagSlotUI->flagSlot->IsThisSlot(id); }

// ---- What it shows

void FlagSlotTileScript::ResetUI()
{
    for (const Ref<SceneObject>& part : {unlockVFX, lockedArea, emptyArea, equipedArea, unlockButton, costArea}) Switch(part, false);
    Switch(levelArea, false);
    if (emptyLabel) emptyLabel->GetTransform().SetLocalScale({1, 1, 1});
    for (const Ref<UITweenController>& tween : {unlockableTween, unlockTween})
        if (tween) tween->StopAndReset();
}

void FlagSlotTileScript::SetFlagSlotState(FlagSlotState state)
{
    currState = state;
    ResetUI();
    if (state != FlagSlotState::Equiped) { // a flag that stays keeps its tile, and so its picture
        Empty(equipedArea);
        equipedFlagScript = nullptr;
    }
    const FlagSlotData& row = *flagSlotUI->flagSlot->flagSlotData;
    Switch(lockedArea, state == FlagSlotState::LockByCurrency);
    switch (state) {
    case FlagSlotState::LockByLevel:
        Write(levelRequireText, ZQXLocalization::Fill("!!PERK_LVL_REQ", row.availableAtLevel));
        Write(aboutText, ZQXLocalization::Get(row.description));
        Switch(levelArea, true);
        break;
    case FlagSlotState::LockByCurrency:
        Switch(costArea, true);
        Switch(unlockButton, true);
        PopulateCurrency();
        break;
    case FlagSlotState::Empty: Switch(emptyArea, true); break;
    case FlagSlotState::Equiped: ShowFlag(); break;
    }
}

void FlagSlotTileScript::ShowFlag()
{
    Switch(equipedArea, true);
    if (!equipedFlagScript) equipedFlagScript = Instantiate(flagTilePrefab, equipedArea)->GetComponent<FlagTileScript>();
    equipedFlagScript->Populate(
        New<FlagUI>(flagSlotUI->flagSlot->equippedFlag, true, true), flagManager, flagSlotUI, nullptr, false, flagSlotMainController);
}

void FlagSlotTileScript::PopulateCurrency()
{
    const FlagSlotData& row = *flagSlotUI->flagSlot->flagSlotData;
    const List<Ptr<CurrencyData>> currencies = row.costCurrency();
    if (FlagManager::IsTaught() && row.ID == FlagManager::GetTaught(FlagManager::tutorialStepForFlagSlot))
        FlagCosts::GiveMissing(currencies, row.cost);
    FlagCosts::Show(costs, currencies, row.cost);
    const bool canPay = FlagManager::IsEnoughCurrencySlot(row);
    if (unlockGrey) unlockGrey->SetFactor(canPay ? 0 : 1);
    if (canPay) PlayTween(unlockableTween);
}

// Flags that fit and have never been seen in their list.
void FlagSlotTileScript::PopulateNewIcon()
{
    m_new.Stop();
    const List<std::string> seen = Split(Preferences::GetText(FlagManager::ViewedFlagKey), ',');
    const FlagSlotData& row = *flagSlotUI->flagSlot->flagSlotData;
    const bool isNew =
        flagSlotUI->isUnlocked && flagManager->GetAllAvailableFlag(row.effectType, row.durationType).Any([&](const Ptr<FlagUI>& flag) {
            return !seen.Contains(flag->userFlagData->flagData->ID);
        });
    Switch(newIcon, isNew);
    if (isNew) m_new = StartRoutine(ShowAsNew());
}
Routine FlagSlotTileScript::ShowAsNew()
{
    for (;; co_await Seconds(3)) PlayTween(newIconLoopTween);
}

// Texts wrap at the width that the tile gets with its place in the list.
void FlagSlotTileScript::ForceRebuildLayout() { Layout::Rebuild(GetObject()); }

// ---- Taps

void FlagSlotTileScript::OnSelectFlag()
{
    if (flagSlotUI->isUnlocked && currState != FlagSlotState::LockByLevel)
        UIManager::Instance()->QueuePush("frontEnd_flag_main", New<ScreenInfo>(ScreenInfo{{"FlagSlotUI", flagSlotUI}}));
}

void FlagSlotTileScript::OnUnlockSlot()
{
    const Ptr<FlagSlotData>& row = flagSlotUI->flagSlot->flagSlotData;
    if (!FlagManager::IsEnoughCurrencySlot(*row)) return PlayTween(notEnoughTween);
    PlaySound(unlockSound);
    flagManager->UnlockFlagSlot(row);
}

void FlagSlotTileScript::OnClickInfo()
{
    UIToolTipController::Instance()->Show(infoButton, {.tailDirection = UIToolTipController::TailDirection::Right},
        ZQXLocalization::Get(flagSlotUI->flagSlot->flagSlotData->description));
}

Routine FlagSlotTileScript::UnlockEffect()
{
    isUnlockingAnimation = true;
    if (emptyLabel) emptyLabel->GetTransform().SetLocalScale({});
    Switch(unlockButton, false);
    Switch(costArea, false);
    PlayTween(unlockTween);
    co_await Seconds(0.05);
    Switch(unlockVFX, true);
    co_await Seconds(0.85);
    Switch(lockedArea, false);
    Switch(emptyArea, true);
    Switch(unlockVFX, false); // once more, on the free place
    Switch(unlockVFX, true);
    co_await Seconds(0.65);
    if (emptyLabel) emptyLabel->GetTransform().SetLocalScale({1, 1, 1});
    isUnlockingAnimation = false;
    flagSlotMainController->ResetScroller(); // shows this tile anew
}
