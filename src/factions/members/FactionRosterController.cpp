#include "factions/members/FactionRosterController.h"

#include "core/TFUtils.h"
#include "core/ZQXLocalization.h"

std::string FactionRosterController::GetTimeAgo(const DateTime& time)
{
    const Duration age = TFUtils::ServerTimeUtc() - time;
    // Seconds() is only the part below a minute, so a time whole minutes ahead reads as 0 seconds ago.
    if (!time.IsSet() || age.Seconds() < 0) return "X Seconds Ago";
    auto text = [](int count, std::string_view unit) { return std::to_string(count) + " " + ZQXLocalization::Get(unit); };
    if (age.Days() >= 1) return text(age.Days(), age.Days() == 1 ? "!!DAY_AGO" : "!!DAYS_AGO");
    if (age.Hours() >= 1) return text(age.Hours(), age.Hours() == 1 ? "!!HR_AGO" : "!!HRS_AGO");
    if (age.Minutes() >= 1) return text(age.Minutes(), "!!MIN_AGO");
    return text(age.Seconds(), "!!SEC_AGO");
}
