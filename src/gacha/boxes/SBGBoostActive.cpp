#include "gacha/boxes/SBGBoostActive.h"

#include "core/FactionR23Util.h"
#include "core/TFUtils.h"
#include "core/ZQXLocalization.h"
#include "gacha/boxes/SBGBoostData.h"

using Lasts = SBGBoostData::BoostDurationType;

SBGBoostActive::SBGBoostActive(
    const Ptr<SBGBoostData>& row, int64_t startTime, int pullUsed, int timeBonus, const std::string& playerActived)
    : boostData(row), startTime(startTime), pullUsed(pullUsed), timeBonus(timeBonus), playerActived(playerActived)
{
    if (row->DurationType == Lasts::Second) endTime = DateTime::FromUnix(startTime + timeBonus + row->Duration);
    isActive = !IsOver();
}

bool SBGBoostActive::IsOver() const
{
    if (boostData->DurationType == Lasts::Second) return TFUtils::ServerTimeUtc() > endTime;
    return pullUsed >= boostData->Duration;
}

std::string SBGBoostActive::GetBoostLeft()
{
    isActive = !IsOver();
    if (boostData->DurationType == Lasts::Pull)
        return ZQXLocalization::Fill("!!R32_BOOST_USED", boostData->Duration - pullUsed, boostData->Duration);
    return isActive ? FactionR23Util::BuildSeasonDaysString(FactionR23Util::GetTimeLeft(endTime)) : "";
}
