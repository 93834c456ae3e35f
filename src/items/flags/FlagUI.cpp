#include "items/flags/FlagUI.h"

#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "core/TFUtils.h"
#include "core/ZQXLocalization.h"
#include "engine/core/Numbers.h"
#include "items/flags/FlagManager.h"

FlagUI::FlagUI(Ptr<UserFlagData> flag, bool unlocked, bool equipped)
    : userFlagData(std::move(flag)), isUnlocked(unlocked), isEquipped(equipped), viewed(true)
{
}

FlagUI::FlagUI(Ptr<FlagData> offered) : userFlagData(New<UserFlagData>(std::move(offered))) {}

std::string FlagUI::GetFullFlagName() const { return ZQXLocalization::Get(userFlagData->flagData->name); }

int FlagUI::GetFlagTimeLeftSeconds() const
{
    if (isUnlocked) return userFlagData->GetFlagTimeLeftSeconds();
    const FlagData& row = *userFlagData->flagData;
    if (!row.endTime) return ToInt(row.durationMinutes * 60.0);
    return ToInt((*row.endTime - TFUtils::ServerTimeUtc()).TotalSeconds());
}

bool FlagUI::IsAbleToUpgradeForSort() const
{
    if (!PlayerInfoScript::Resources().playerFlagManager) return false;
    const Ptr<FlagData> next = FlagManager::GetNextLevelFlag(*userFlagData->flagData);
    return next && FlagManager::IsEnoughCurrencyFlag(*next);
}

void FlagUI::SetUserFlagDataAfterUnlock(Ptr<UserFlagData> flag)
{
    userFlagData = std::move(flag);
    isUnlocked = viewed = true;
}
