#include "engine/core/DateTime.h"
#include "localserver/Answers.h"
#include "localserver/Mailbag.h"
#include "localserver/Prizes.h"
#include "localserver/SampleContent.h"

// The month's calendar: a reward for each day on which the player comes by, and more for many of them.
namespace {

bool IsThisMonth(const DateTime& date)
{
    const DateTime now = DateTime::FromUnix(NowSeconds());
    return date.Year() == now.Year() && date.Month() == now.Month();
}

// Null when nothing is left to reach.
Value BonusAfter(const Call& call, int64_t claimed)
{
    Value next;
    for (const Value& row : call.content.Table("MonthlyCalendarBonus").List())
        if (const int64_t target = AmountIn(row, "ClaimTarget"); target > claimed && (!next || target < AmountIn(next, "ClaimTarget")))
            next = row;
    return next;
}

void MailOpenBonuses(Call& call, const Value& calendar)
{
    ValueList rewards;
    for (Value next = BonusAfter(call, AmountIn(calendar, "bonus")); next && AmountIn(next, "ClaimTarget") <= AmountIn(calendar, "claims");
        next = BonusAfter(call, AmountIn(next, "ClaimTarget")))
        rewards.push_back(next["RewardID"].Text() + ":" + std::to_string(AmountIn(next, "Amount")));
    MailLeftBehind(call, "CALENDAR", rewards);
}

// The sample player has come by for a few days, today by the machine's clock among them.
Value CalendarOf(Call& call)
{
    if (!call.player.Contains("calendar")) {
        const int64_t today = NowSeconds() - int64_t(HoursAhead()) * 3600;
        call.player.Set("calendar", ValueMap{{"last", today}, {"claims", std::min(DateTime::FromUnix(today).Day(), 6)}, {"bonus", 0}});
    }
    const Value calendar = call.player["calendar"];
    if (!IsThisMonth(DateTime::FromUnix(AmountIn(calendar, "last")))) {
        MailOpenBonuses(call, calendar);
        calendar.Set("claims", 0);
        calendar.Set("bonus", 0);
    }
    return calendar;
}
bool IsClaimedToday(const Value& calendar) { return DayOf(AmountIn(calendar, "last")) >= Today(); }

// As the game shows it: some days of some months have another one.
Value RewardOf(const Call& call, int64_t day)
{
    for (const Value& other : call.content.Table("MonthlyCalendarAlternative").List())
        if (DateTime date; DateTime::TryParse(other["Date"].Text(), date) && IsThisMonth(date) && date.Day() == day) return other;
    return call.content.Row("MonthlyCalendar", std::to_string(day));
}

void Give(Call& call, const Value& row) { GivePrize(call, Portion(row["RewardID"].Text(), AmountIn(row, "Amount"))); }

void Show(Call& call)
{
    const Value calendar = CalendarOf(call);
    const bool isClaimed = IsClaimedToday(calendar);
    call.Send(Message::GET_MONTHLY_CALENDAR,
        ValueMap{{"data", ValueMap{{"idx", AmountIn(calendar, "claims") + (isClaimed ? 0 : 1)}, {"claimed", isClaimed}}},
            {"rt", (Today() + 1) * kSecondsPerDay}, {"bonus", calendar["bonus"]}});
}

void ClaimToday(Call& call)
{
    const Value calendar = CalendarOf(call);
    if (IsClaimedToday(calendar)) return call.Refuse(Message::CLAIM_MONTHLY_CALENDAR_REWARD, Refusal::CANNOTCLAIMREWARD);
    calendar.Set("last", NowSeconds());
    if (const Value row = RewardOf(call, AddTo(calendar, "claims", 1))) Give(call, row);
    call.Send(Message::CLAIM_MONTHLY_CALENDAR_REWARD);
}

void ClaimBonus(Call& call)
{
    const Value calendar = CalendarOf(call);
    const Value next = BonusAfter(call, AmountIn(calendar, "bonus"));
    if (!next || AmountIn(calendar, "claims") < AmountIn(next, "ClaimTarget"))
        return call.Refuse(Message::CLAIM_MONTHLY_CALENDAR_BONUS, Refusal::CANNOTCLAIMREWARD);
    calendar.Set("bonus", next["ClaimTarget"]);
    Give(call, next);
    call.Send(Message::CLAIM_MONTHLY_CALENDAR_BONUS);
}

const Answer kAnswers[] = {
    {"POST lk_userdata/get_monthly_calendar/", Show},
    {"POST lk_userdata/claim_monthly_calendar_reward/", ClaimToday},
    {"POST lk_userdata/claim_monthly_calendar_bonus/", ClaimBonus},
};

} // namespace

void EndCalendarMonth(Call& call)
{
    if (call.player.Contains("calendar")) CalendarOf(call);
}

static const bool s_added = AddAnswers(kAnswers);
