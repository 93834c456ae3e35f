#include "items/flags/FlagInfoController.h"

#include "app/assets/ZQXResourceManager.h"
#include "app/profile/PlayerInfoScript.h"
#include "core/OptionalFields.h"
#include "core/ZQXLocalization.h"
#include "engine/scene/Instantiate.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "items/flags/FlagBonusController.h"
#include "items/flags/FlagManager.h"
#include "items/flags/FlagUI.h"
#include "ui/TemplateParts.h"

DESCRIBE(FlagInfoController)
{
    TEMPLATE("Prefabs/frontEnd_flag_info");
    FIELDS(FlagNameText, timeText, timeTextEquip, nextTierText, FlagIcon, activeEquipProgress, deactiveEquipProgress, TimerGroup)
    FIELDS(timerEquipGroup, parentCurrrentObject, bonusTilePrefab, parentBonusObject, NextLevelPrefabs)
    OPTIONAL_FIELDS(NextLevelList)
}

Routine FlagInfoController::PushRoutine(Ptr<ScreenInfo> info)
{
    m_time.Stop();
    m_timeEquip.Stop();
    userFlagData = info->Get<Ptr<UserFlagData>>("userFlagData");
    flagUI = info->Get<Ptr<FlagUI>>("flagUI");
    const FlagData& row = *userFlagData->flagData;
    Write(FlagNameText, ZQXLocalization::Fill("!!PERK_NAME", ZQXLocalization::Get(row.name), row.level));
    ZQXResourceManager::LoadOnDemandLooseTextureToImage(row.icon, FlagIcon);

    const bool isTimed = row.durationType == FlagDurationType::Time, hasBudget = isTimed && row.TimeDeductType;
    const bool hasTime = isTimed && flagUI->GetFlagTimeLeftSeconds() > 0;
    Switch(TimerGroup, hasTime);
    if (hasTime) m_time = StartRoutine(UpdateTime());
    Switch(timerEquipGroup, hasBudget);
    Switch(activeEquipProgress, flagUI->isEquipped);
    Switch(deactiveEquipProgress, !flagUI->isEquipped);
    if (hasBudget) ShowEquipTime();
    if (hasBudget && flagUI->isEquipped && flagUI->GetFlagEquipTimeLeftSeconds() >= 1) m_timeEquip = StartRoutine(UpdateTimeEquip());

    Empty(parentCurrrentObject);
    for (const Ptr<BoostItem>& boost : userFlagData->GetFlagBoosts(""))
        Instantiate(bonusTilePrefab, parentCurrrentObject)->GetComponent<FlagBonusTile>()->Populate(boost);
    ShowHigherLevels();
    co_await UIScreen::PushRoutine(info);
}

void FlagInfoController::ShowHigherLevels()
{
    const FlagData& row = *userFlagData->flagData;
    const FlagManager::Flags higher = FlagManager::GetAllNextFlag(row);
    const std::string name = ZQXLocalization::Get(row.name);
    Write(nextTierText, higher.empty() ? ZQXLocalization::Fill("!!PROFFICE_MISSION_BO_NEXT_REWARD_MAXEDOUT", name, row.level)
                                       : ZQXLocalization::Fill("!!PERK_NEXT_POSSIBLE_STAT", name, row.level));
    Switch(parentBonusObject->GetParent(), !higher.empty());
    for (int i = NextLevelList.Count(); i < higher.Count(); ++i) NextLevelList.Add(Instantiate(NextLevelPrefabs, parentBonusObject));
    for (int i = 0; i < NextLevelList.Count(); ++i) {
        Switch(NextLevelList[size_t(i)], i < higher.Count());
        if (i < higher.Count()) NextLevelList[size_t(i)]->GetComponent<BonusTierFlagInfo>()->Populate(*higher[size_t(i)], i == 0);
    }
}

std::string FlagInfoController::GetFlagID() const { return userFlagData && userFlagData->flagData ? userFlagData->flagData->ID : ""; }

// ---- Time

Routine FlagInfoController::UpdateTime()
{
    for (;; co_await Seconds(1)) {
        const int seconds = flagUI->GetFlagTimeLeftSeconds();
        Write(timeText, PlayerInfoScript::BuildSeasonDaysString(seconds));
        if (seconds < 1 && !FlagManager::IsTaught()) break;
    }
    Switch(TimerGroup, false);
}

Routine FlagInfoController::UpdateTimeEquip()
{
    for (;; co_await Seconds(1)) {
        ShowEquipTime();
        if (flagUI->GetFlagEquipTimeLeftSeconds() < 1) break;
    }
    Switch(timerEquipGroup, false);
}

void FlagInfoController::ShowEquipTime()
{
    const int seconds = std::max(flagUI->GetFlagEquipTimeLeftSeconds(), 0);
    const float whole = float(userFlagData->flagData->durationMinutes) * 60;
    Write(timeTextEquip, PlayerInfoScript::BuildSeasonDaysString(seconds));
    const Ref<Image>& bar = flagUI->isEquipped ? activeEquipProgress : deactiveEquipProgress;
    if (bar && whole > 0) bar->SetFillAmount(float(seconds) / whole);
}
