#include "items/flags/FlagTileScript.h"

#include "app/assets/ZQXResourceManager.h"
#include "app/profile/PlayerInfoScript.h"
#include "core/OptionalFields.h"
#include "core/ZQXLocalization.h"
#include "engine/ui/Image.h"
#include "engine/ui/MeshEffect.h"
#include "engine/ui/Text.h"
#include "items/flags/FlagBonusController.h"
#include "items/flags/FlagCosts.h"
#include "items/flags/FlagMainController.h"
#include "items/flags/FlagManager.h"
#include "items/flags/FlagSlotMainController.h"
#include "items/flags/FlagSlotUI.h"
#include "items/flags/FlagUI.h"
#include "tutorial/TutorialController.h"
#include "ui/PlaySound.h"
#include "ui/popups/UIToolTipController.h"
#include "ui/stack/UIManager.h"
#include "ui/TemplateParts.h"
#include "ui/tweens/UITweenController.h"

DESCRIBE(FlagTileScript)
{
    FIELDS(nameText, icon, bonuses, costs, timerGroup, timeText, maxLevelGroup, newIcon, normalBG, lockedBG, blurImage, expiredImage)
    FIELDS(tapButton, dimUI, replaceButton, equipButton, upgradeButton, unlockButton, infoButton, upgradeGrey, unlockGrey)
    FIELDS(timerEquipGroup, timeTextEquip, activeEquipProgress, deactiveEquipProgress, tooltipTarget)
    OPTIONAL_FIELDS(upgradableTween, unlockTween, equipShowTween, equipHideTween, expireTween, newIconLoopTween, activeEquipTween)
    OPTIONAL_FIELDS(deactiveEquipTween, unlockShakeTween, upgradeShakeTween, costTitle, unlockVFX, unlockSound, upgradeSound, equipSound,
        replaceSound, expireSound, selectSound)
    BUTTONS(OnShowDimUI, OnHideDimUI, OnEquipFlag, OnUnlockFlag, OnUpgradeFlag, OnReplaceFlag, OnClickFlagInfo, OnClickTooltipEquip)
}

static constexpr double kTimerRate = 1; // seconds

static void StopTween(const Ref<UITweenController>& tween)
{
    if (tween) tween->StopAndReset();
}
static bool IsStepActive(std::string_view step)
{
    return FlagManager::IsTaught() && TutorialController::Instance()->IsStateActive(std::string(step));
}

// ---- Filling

void FlagTileScript::Populate(const Ptr<FlagUI>& entry, const Ptr<FlagManager>& manager, const Ptr<FlagSlotUI>& slot,
    const Ref<FlagMainController>& list, bool isTop, const Ref<FlagSlotMainController>& slots)
{
    for (const RoutineHandle& running : {m_time, m_timeEquip, m_new, m_effect}) running.Stop();
    for (const Ref<UITweenController>& tween : {unlockTween, equipShowTween, equipHideTween, expireTween}) StopTween(tween);
    isUnlockingAnimation = false;
    flagUI = entry;
    flagManager = manager;
    flagSlotUI = slot;
    flagMainController = list;
    flagSlotMainController = slots;
    isTopEquipFlag = isTop;

    const UserFlagData& flag = *flagUI->userFlagData;
    const FlagData& row = *flag.flagData;
    nextFlagLevel = FlagManager::GetNextLevelFlag(row);
    const bool isTimed = row.durationType == FlagDurationType::Time;
    Switch(dimUI, false);
    Switch(expiredImage, false);
    Switch(unlockVFX, false);
    Switch(normalBG, flagUI->isUnlocked);
    Switch(lockedBG, !flagUI->isUnlocked);
    Switch(blurImage, !flagUI->isUnlocked);
    ZQXResourceManager::LoadOnDemandLooseTextureToImage(row.icon, icon);
    Write(nameText, ZQXLocalization::Fill("!!PERK_NAME", flagUI->GetFullFlagName(), row.level));
    bonuses->Populate(flag.GetFlagBoosts(""));

    Switch(timerGroup, isTimed);
    if (isTimed) m_time = StartRoutine(UpdateTime());
    const bool hasBudget = isTimed && row.TimeDeductType;
    Switch(timerEquipGroup, hasBudget);
    Switch(activeEquipProgress, flagUI->isEquipped);
    Switch(deactiveEquipProgress, !flagUI->isEquipped);
    if (hasBudget && flagUI->isEquipped) m_timeEquip = StartRoutine(UpdateTimeEquip());
    else if (hasBudget) {
        ShowEquipTime();
        PlayTween(deactiveEquipTween);
    }

    Switch(newIcon, !flagUI->viewed);
    if (!flagUI->viewed) m_new = StartRoutine(ShowAsNew());
    UpdateCurrency();
}

void FlagTileScript::UpdateCurrency()
{
    if (!flagUI) return;
    Switch(maxLevelGroup, flagUI->isUnlocked && !nextFlagLevel);
    ShowCosts(flagUI->isUnlocked ? nextFlagLevel : flagUI->userFlagData->flagData);
}

void FlagTileScript::ShowCosts(const Ptr<FlagData>& row)
{
    const List<Ptr<CurrencyData>> currencies = row ? row->costCurrency.value_or(List<Ptr<CurrencyData>>()) : List<Ptr<CurrencyData>>();
    if (row && IsStepActive("PerkR24_Step7_WaitForFlag") && IsThisFlag(FlagManager::GetTaught(FlagManager::tutorialStepForFlag)))
        FlagCosts::GiveMissing(currencies, row->cost);
    FlagCosts::Show(costs, currencies, row ? row->cost : List<int>());
    Switch(costTitle, !currencies.empty());
    Write(costTitle, ZQXLocalization::Get(flagUI->isUnlocked ? "!!FLAG_UPGRADE" : "!!FLAG_BUY"));
    if (row && FlagManager::IsEnoughCurrencyFlag(*row)) PlayTween(upgradableTween);
    else StopTween(upgradableTween);
}

// ---- Time

Routine FlagTileScript::UpdateTime()
{
    for (;; co_await Seconds(kTimerRate)) {
        const int seconds = flagUI->GetFlagTimeLeftSeconds();
        Write(timeText, PlayerInfoScript::BuildSeasonDaysString(seconds));
        if (seconds < 1 && !FlagManager::IsTaught()) break;
    }
    PlayFlagExpireEffect();
}

Routine FlagTileScript::UpdateTimeEquip()
{
    for (;; co_await Seconds(kTimerRate)) {
        ShowEquipTime();
        if (flagUI->GetFlagEquipTimeLeftSeconds() < 1) break;
    }
    PlayFlagExpireEffect();
}

void FlagTileScript::ShowEquipTime()
{
    const int seconds = flagUI->GetFlagEquipTimeLeftSeconds();
    const float whole = float(flagUI->userFlagData->flagData->durationMinutes) * 60;
    Write(timeTextEquip, PlayerInfoScript::BuildSeasonDaysString(seconds));
    const Ref<Image>& bar = flagUI->isEquipped ? activeEquipProgress : deactiveEquipProgress;
    if (bar && whole > 0) bar->SetFillAmount(float(seconds) / whole);
}

Routine FlagTileScript::ShowAsNew()
{
    for (;; co_await Seconds(3)) PlayTween(newIconLoopTween);
}

// ---- What the player can do

void FlagTileScript::OnShowDimUI()
{
    if (isUnlockingAnimation || !flagUI) return;
    if (flagMainController) flagMainController->DisableDimUI();
    if (flagSlotMainController) flagSlotMainController->DisableEquipedFlagDimUI();
    PopulateButtons();
    Switch(dimUI, true);
    PlaySound(selectSound);
}

void FlagTileScript::OnHideDimUI()
{
    if (IsStepActive(FlagManager::tutorialStepForFlag) || IsStepActive(FlagManager::tutorialStepForEquip)) return;
    Switch(dimUI, false);
}

void FlagTileScript::PopulateButtons()
{
    const FlagData& row = *flagUI->userFlagData->flagData;
    const bool isOwned = flagUI->isUnlocked, isInList = flagMainController && !isTopEquipFlag;
    Switch(replaceButton, !flagMainController);
    Switch(equipButton, isInList && isOwned);
    Switch(unlockButton, isInList && !isOwned);
    Switch(upgradeButton, isOwned && nextFlagLevel);
    Switch(infoButton, true);
    if (unlockGrey) unlockGrey->SetFactor(FlagManager::IsEnoughCurrencyFlag(row) ? 0 : 1);
    if (upgradeGrey) upgradeGrey->SetFactor(nextFlagLevel && FlagManager::IsEnoughCurrencyFlag(*nextFlagLevel) ? 0 : 1);
}

void FlagTileScript::OnEquipFlag() { flagManager->EquipFlag(flagSlotUI->flagSlot, flagUI->userFlagData); }

void FlagTileScript::OnUnlockFlag()
{
    const Ptr<FlagData>& row = flagUI->userFlagData->flagData;
    if (!FlagManager::IsEnoughCurrencyFlag(*row)) return PlayTween(unlockShakeTween);
    PlaySound(unlockSound);
    flagManager->PurchaseFlag(row);
}

void FlagTileScript::OnUpgradeFlag()
{
    if (!nextFlagLevel) return;
    if (!FlagManager::IsEnoughCurrencyFlag(*nextFlagLevel)) return PlayTween(upgradeShakeTween);
    PlaySound(upgradeSound);
    flagManager->UpgradeFlag(nextFlagLevel);
}

void FlagTileScript::OnReplaceFlag()
{
    PlaySound(replaceSound);
    UIManager::Instance()->QueuePush("frontEnd_flag_main", New<ScreenInfo>(ScreenInfo{{"FlagSlotUI", flagSlotUI}}));
}

void FlagTileScript::OnClickFlagInfo()
{
    UIManager::Instance()->QueuePush(
        "frontEnd_flag_info", New<ScreenInfo>(ScreenInfo{{"userFlagData", flagUI->userFlagData}, {"flagUI", flagUI}}));
}

void FlagTileScript::OnClickTooltipEquip()
{
    UIToolTipController::Instance()->Show(tooltipTarget, {}, ZQXLocalization::Get("!!R40_TOOLTIP_EQUIP_TIMER"));
}

std::string FlagTileScript::GetFlagID() const { return flagUI ? flagUI->userFlagData->flagData->ID : ""; }
bool FlagTileScript::IsThisFlag(std::string_view id) const { return flagUI && flagUI->userFlagData->IsThisFlag(id); }

Ref<SceneObject> FlagTileScript::GetFlagTapButton() const { return isUnlockingAnimation ? nullptr : tapButton; }

Ref<SceneObject> FlagTileScript::Free(const Ref<SceneObject>& button) const
{
    for (const Ref<SceneObject>& part : {dimUI, tapButton})
        if (part) part->SetTag("PreventLock");
    return button;
}

// ---- Effects

void FlagTileScript::PlayUnlockEffect() { m_effect = StartRoutine(UnlockEffect()); }
Routine FlagTileScript::UnlockEffect()
{
    isUnlockingAnimation = true;
    StopTween(upgradableTween);
    Switch(normalBG, true);
    Switch(lockedBG, false);
    Switch(blurImage, false);
    PlayTween(unlockTween);
    co_await Seconds(0.5);
    Switch(unlockVFX, true);
    co_await Seconds(0.7);
    isUnlockingAnimation = false;
    if (!isTopEquipFlag && flagMainController) flagMainController->ResetScroller(); // shows this tile anew
}

void FlagTileScript::PlayEquipShowEffect()
{
    PlayTween(activeEquipTween);
    m_effect = StartRoutine(EquipShow());
}
Routine FlagTileScript::EquipShow()
{
    PlayTween(equipShowTween);
    co_await NextFrame();
    PlaySound(equipSound);
}

void FlagTileScript::PlayEquipHideEffect() { m_effect = StartRoutine(EquipHide()); }
Routine FlagTileScript::EquipHide()
{
    const Ref<FlagMainController> list = flagMainController; // sorting fills this tile with another flag, and ends this routine
    PlayTween(equipHideTween);
    co_await Seconds(0.3);
    if (!list) co_return;
    list->UpdateScrollerAndSort();
    list->PopulateEquipedFlag(/*playsEffect*/ true);
}

// It reaches its end even when the tile shows another flag meanwhile.
void FlagTileScript::PlayFlagExpireEffect() { StartRoutine(FlagExpireEffect()); }
Routine FlagTileScript::FlagExpireEffect()
{
    const Ptr<UserFlagData> flag = flagUI->userFlagData;
    const Ptr<FlagSlot> slot = flagSlotUI ? flagSlotUI->flagSlot : nullptr;
    const Ptr<FlagManager> manager = flagManager;
    const bool isTop = isTopEquipFlag;
    Switch(expiredImage, true);
    PlayTween(expireTween);
    PlaySound(expireSound);
    co_await Seconds(0.8);
    if (manager) manager->UpdateExpireFlag(flag, slot, isTop);
}
