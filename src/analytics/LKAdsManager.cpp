#include "analytics/LKAdsManager.h"

#include "core/TFUtils.h"
#include "data/MiscParams.h"
#include "engine/core/NotBuilt.h"

DESCRIBE(LKAdsManager) {}

void LKAdsManager::InitNorvaneAdsManagerDone() { NOT_BUILT(); }
void LKAdsManager::LoadInterstitial(const std::string& placement) { NOT_BUILT(); }
void LKAdsManager::ShowInterstitial(const std::string& placement, const Value& extras) { NOT_BUILT(); }
void LKAdsManager::GrantVideoRewardCallback() { NOT_BUILT(); }
void LKAdsManager::LoadRewardedVideo(LKAdsPlacementType placement, const std::string& placementKey) { NOT_BUILT(); }
bool LKAdsManager::isVideoExpectedToLoad() const
{
    NOT_BUILT();
    return IsRewardedAvailable;
}
bool LKAdsManager::isVideoLoaded() const
{
    NOT_BUILT();
    return IsRewardedAvailable;
}
void LKAdsManager::ShowRewardedVideo(LKAdsPlacementType placement, const std::string& placementKey) { NOT_BUILT(); }
void LKAdsManager::LoadOfferWall(const std::string& placementKey) { NOT_BUILT(); }
bool LKAdsManager::isOfferLoaded() const
{
    NOT_BUILT();
    return false;
}
void LKAdsManager::ShowOfferWall(const std::string& placementKey) { NOT_BUILT(); }

void LKAdsManager::ParseAdsLimit(const Value& counts)
{
    if (const Value* time = counts.Find("last_time")) {
        try {
            lastTimeTick = time->To<int64_t>();
        } catch (const ValueError&) {
            lastTimeTick = TFUtils::EpochTimeMillis();
        }
    }
    if (counts.Contains("hour_view")) hourView = TFUtils::TryLoadNullableInt(counts, "hour_view").value_or(0);
    if (counts.Contains("day_view")) dayView = TFUtils::TryLoadNullableInt(counts, "day_view").value_or(0);
    UpdateRewardAdsState();
}

void LKAdsManager::UpdateRewardAdsState()
{
    const DateTime last = DateTime::FromUnixMilliseconds(lastTimeTick), now = TFUtils::ServerTimeUtc();
    DateTime reset = now.Date().AddHours(MiscParams::Instance().AdsLimitDailyReset);
    if (reset > now) reset = reset.AddDays(-1);
    const bool isSameHour = last.Hour() == now.Hour(); // the server counts by the hour of the day
    const bool hasViewsToday = dayView < MiscParams::Instance().AdsRequestResetDaily;
    const bool hasViewsThisHour = !isSameHour || hourView < MiscParams::Instance().AdsRequestResetHour;
    isRewardAdsEnable = last < reset || (hasViewsToday && hasViewsThisHour);
}
