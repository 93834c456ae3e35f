#include "gacha/LootReports.h"

#include "analytics/LKAnalyticsTransaction.h"
#include "engine/core/NotBuilt.h"

Ptr<LKAnalyticsTransaction> LKAnalyticsManager::SetBasicInfoForGachaGameTransaction(const Ptr<GachaEventStatus>&, int64_t)
{
    NOT_BUILT();
    return LKAnalyticsTransaction::IGNORE();
}
void LKAnalyticsManager::TrackGacha(
    const Ptr<GachaEventStatus>&, const RewardEntry&, int64_t, bool, const Ptr<LKAnalyticsTransaction>&, bool)
{
    NOT_BUILT();
}
void LKAnalyticsManager::TrackGrabBagOpenItem(const GrabBagOpenData&, const RewardEntry&, const Ptr<LKAnalyticsTransaction>&)
{
    NOT_BUILT();
}
void LKAnalyticsManager::SendFreeBagTrackLog(const std::string& bagId, const std::string& action, const std::string& step) { NOT_BUILT(); }
