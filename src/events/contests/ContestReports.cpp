#include "events/contests/ContestReports.h"

#include "app/profile/SCSManager.h"
#include "core/TFUtils.h"
#include "engine/core/Text.h"
#include "engine/system/Preferences.h"

// The same list is told again after a day.
static bool IsNewData(const std::string& contests, std::string_view key)
{
    constexpr int64_t kDay = 86400;
    List<std::string> told = Split(Preferences::GetText(key), ',');
    if (told.size() < 2) return true;
    if (TFUtils::EpochTime() - int64_t(TFUtils::GetUIntValue(told[0])) > kDay) return true;
    told.RemoveAt(0);
    const List<std::string> now = Split(contests, ',');
    const auto isIn = [](const List<std::string>& all) { return [&](const std::string& one) { return all.Contains(one); }; };
    return told.size() != now.size() || !std::ranges::all_of(told, isIn(now)) || !std::ranges::all_of(now, isIn(told));
}

// The server sorts players by it.
static void Tell(const std::string& contests, std::string_view key, std::string_view attribute)
{
    if (!SCSManager::Instance() || !IsNewData(contests, key)) return;
    Preferences::SetText(key, std::to_string(TFUtils::EpochTime()) + "," + contests);
    SCSManager::SetSCSAttributes(ValueMap{{attribute, contests}});
    SCSManager::UpdateSCSData();
}

void LKAnalyticsManager::TrackRBECurrentActiveEvent(const std::string& contests)
{
    Tell(contests, "RBEActive_R39", "RBECurrentActiveEvents");
}
void LKAnalyticsManager::TrackRBELastActiveEvent(const std::string& contests)
{
    Tell(contests, "RBELastActive_R39", "RBELastExpiredEvents");
}
