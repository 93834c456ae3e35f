#pragma once
#include "net/TFServerOp.h"

// Daily claims and the month's calendar.
namespace Multiplayer {
UnsentRequest GetDailyRewards(MessageCallback callback = nullptr);
UnsentRequest GetAutoClaimReward(MessageCallback callback = nullptr);
UnsentRequest ClaimAutoClaimReward(bool isPremium, MessageCallback callback = nullptr);
UnsentRequest GetCachedDailyRewards(MessageCallback callback = nullptr);
UnsentRequest GetMonthlyCalendar(MessageCallback callback = nullptr);
UnsentRequest ClaimMonthlyCalendarReward(MessageCallback callback = nullptr);
UnsentRequest ClaimMonthlyCalendarBonus(MessageCallback callback = nullptr);
}
