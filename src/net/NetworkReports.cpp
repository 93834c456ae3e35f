#include "net/NetworkReports.h"

#include "engine/core/NotBuilt.h"
#include "superstars/model/WrestlerItem.h"

void LKAnalyticsManager::TrackErrorNotification(const std::string& type, const std::string& number, const std::string& header,
    const std::string& message, const List<Ptr<WrestlerItem>>& superstars)
{
    NOT_BUILT();
}
void LKAnalyticsManager::TrackPlayerResponseEvent(
    const std::string& url, double seconds, bool isHttpError, bool isNetworkError, int status, bool isRetry, const std::string& more)
{
    NOT_BUILT();
}
void LKAnalyticsManager::TrackPlayerResponseErrorEvent(
    const std::string& url, double seconds, bool isHttpError, bool isNetworkError, int status, bool isRetry, const std::string& more)
{
    NOT_BUILT();
}
