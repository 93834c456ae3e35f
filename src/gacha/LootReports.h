#pragma once
#include "engine/core/Ptr.h"

#include <string>

class GachaEventStatus;
class GrabBagOpenData;
class LKAnalyticsTransaction;
class RewardEntry;

// Loot and bags.
namespace LKAnalyticsManager {
Ptr<LKAnalyticsTransaction> SetBasicInfoForGachaGameTransaction(const Ptr<GachaEventStatus>& event, int64_t pulls);
void TrackGacha(const Ptr<GachaEventStatus>& event, const RewardEntry& reward, int64_t pulls, bool useToken,
    const Ptr<LKAnalyticsTransaction>& transaction, bool isGuaranteed);
void TrackGrabBagOpenItem(const GrabBagOpenData& item, const RewardEntry& reward, const Ptr<LKAnalyticsTransaction>& transaction);
void SendFreeBagTrackLog(const std::string& bagId, const std::string& step, const std::string& param);
} // namespace LKAnalyticsManager
