#include "events/calendar/CalendarRequests.h"

#include "net/ICMPMessageType.h"
#include "net/RequestBuilder.h"

namespace Multiplayer {

UnsentRequest GetDailyRewards(MessageCallback callback) { return Post("lk_userdata/get_daily_rewards/", {}, std::move(callback)); }

UnsentRequest GetAutoClaimReward(MessageCallback callback)
{
    return Post("lk_userdata/r52/get_daily_rewards/", {}, std::move(callback),
        {.isPurchase = true, .answer = ICMPMessageType::GET_AUTO_CLAIM_REWARD});
}

UnsentRequest ClaimAutoClaimReward(bool isPremium, MessageCallback callback)
{
    return Post("lk_userdata/claim_daily_rewards/", {{"is_premium", int(isPremium)}}, std::move(callback),
        {.isPurchase = true, .answer = ICMPMessageType::CLAIM_AUTO_CLAIM_REWARD});
}

UnsentRequest GetCachedDailyRewards(MessageCallback callback)
{
    return Post("lk_userdata/get_cached_daily_rewards/", {}, std::move(callback), {.answer = ICMPMessageType::GET_CACHED_DAILY_REWARDS});
}

UnsentRequest GetMonthlyCalendar(MessageCallback callback)
{
    return Post("lk_userdata/get_monthly_calendar/", {}, std::move(callback), {.answer = ICMPMessageType::GET_MONTHLY_CALENDAR});
}

UnsentRequest ClaimMonthlyCalendarReward(MessageCallback callback)
{
    return Post("lk_userdata/claim_monthly_calendar_reward/", {}, std::move(callback),
        {.isPurchase = true, .answer = ICMPMessageType::CLAIM_MONTHLY_CALENDAR_REWARD});
}

UnsentRequest ClaimMonthlyCalendarBonus(MessageCallback callback)
{
    return Post("lk_userdata/claim_monthly_calendar_bonus/", {}, std::move(callback),
        {.isPurchase = true, .answer = ICMPMessageType::CLAIM_MONTHLY_CALENDAR_BONUS});
}

}
