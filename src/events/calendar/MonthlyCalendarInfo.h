#pragma once
#include "engine/core/Enum.h"
#include "engine/core/List.h"
#include "engine/core/Ptr.h"

class MonthlyCalendarBonusData;
class MonthlyCalendarData;

ENUM(MonthlyCalendarRewardState, Empty = 0, Missed, Claimed, Claimable, Nextday, Upcoming)

// A day as the calendar shows it.
struct MonthlyCalendarRewardInfo {
    Ptr<MonthlyCalendarData> rewardData; // none when the table is shorter than the month
    MonthlyCalendarRewardState rewardState = MonthlyCalendarRewardState::Empty;
};

// How far the player has come this month, as the server has told it. Days are claims, not dates: who misses one only comes later
// to the next.
class MonthlyCalendarInfo : public Shared {
public:
    MonthlyCalendarInfo(int dayIndex, bool claimed, int lastClaim, uint32_t resetDayTime);

    int GetCurrentClaimNumber() const { return dayIndex + int(claimed) - 1; } // of this month, today's included
    Ptr<MonthlyCalendarBonusData> GetNextBonus() const;                       // none when all are claimed
    bool IsBonusClaimable() const;
    void UpdateDataAfterClaimDailyReward();
    void UpdateBonusAfterClaim(int target);

    int dayIndex; // today's, counted from 1
    bool claimed;
    int lastClaim;         // the claims for which the last bonus was; 0 when there was none
    uint32_t resetDayTime; // Unix seconds of the next day
    List<MonthlyCalendarRewardInfo> rewardList;

private:
    List<MonthlyCalendarRewardInfo> GetRewardList() const;
};
