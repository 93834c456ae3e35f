#pragma once
#include "engine/core/List.h"
#include "engine/core/Ptr.h"

#include <string>

class WrestlerItem;

// Replies of the servers, and those that fail.
namespace LKAnalyticsManager {
void TrackErrorNotification(const std::string& type, const std::string& number, const std::string& header, const std::string& message,
    const List<Ptr<WrestlerItem>>& superstars = {});
void TrackPlayerResponseEvent(
    const std::string& url, double seconds, bool isHttpError, bool isNetworkError, int status, bool isRetry, const std::string& more);
void TrackPlayerResponseErrorEvent(
    const std::string& url, double seconds, bool isHttpError, bool isNetworkError, int status, bool isRetry, const std::string& more);
} // namespace LKAnalyticsManager
