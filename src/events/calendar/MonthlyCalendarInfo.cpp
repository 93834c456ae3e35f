#include "events/calendar/MonthlyCalendarInfo.h"

#include "core/TFUtils.h"
#include "events/calendar/MonthlyCalendarData.h"

MonthlyCalendarInfo::MonthlyCalendarInfo(int dayIndex, bool claimed, int lastClaim, uint32_t resetDayTime)
    : dayIndex(dayIndex), claimed(claimed), lastClaim(lastClaim), resetDayTime(resetDayTime), rewardList(GetRewardList())
{
}

List<MonthlyCalendarRewardInfo> MonthlyCalendarInfo::GetRewardList() const
{
    using enum MonthlyCalendarRewardState;
    const DateTime now = TFUtils::ServerTimeUtc();
    MonthlyCalendarDataManager& table = MonthlyCalendarDataManager::Instance();
    if (now.Month() != table.cachedAlternativeMonth || now.Year() != table.cachedAlternativeYear)
        table.UpdateMonthlyRewardListByAlternativeCalendar();
    List<MonthlyCalendarRewardInfo> days;
    const int lastDay = DaysInMonth(now.Year(), now.Month());
    for (int day = 1; day <= lastDay; ++day) {
        const bool isToday = day == dayIndex;
        const auto state = day < dayIndex || (isToday && claimed)       ? Claimed
                           : isToday                                    ? Claimable
                           : day == dayIndex + 1 && now.Day() < lastDay ? Nextday // else a new month begins
                                                                        : Upcoming;
        days.Add({table.GetData(day - 1), state});
    }
    return days;
}

Ptr<MonthlyCalendarBonusData> MonthlyCalendarInfo::GetNextBonus() const
{
    Ptr<MonthlyCalendarBonusData> next;
    for (const Ptr<MonthlyCalendarBonusData>& bonus : MonthlyCalendarBonusDataManager::Instance().GetDatabase())
        if (bonus->ClaimTarget > lastClaim && (!next || bonus->ClaimTarget < next->ClaimTarget)) next = bonus;
    return next;
}

bool MonthlyCalendarInfo::IsBonusClaimable() const
{
    const Ptr<MonthlyCalendarBonusData> next = GetNextBonus();
    return next && GetCurrentClaimNumber() >= next->ClaimTarget;
}

void MonthlyCalendarInfo::UpdateDataAfterClaimDailyReward()
{
    claimed = true;
    rewardList = GetRewardList();
}

void MonthlyCalendarInfo::UpdateBonusAfterClaim(int target) { lastClaim = std::max(lastClaim, target); }
