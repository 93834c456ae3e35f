#include "social/ChatReports.h"

#include "analytics/LKAnalyticsManager.h"
#include "engine/core/Text.h"

void LKAnalyticsManager::TrackChatEvent(const std::string& recipient, const std::string& message)
{
    Report("sys.chat", {{"recipient_id", recipient}, {"message_length", int(TextLength(message))}, {"message", message},
                           {"room_id", recipient}, {"room_name", recipient}});
}

void LKAnalyticsManager::TrackChatReportEvent(
    const std::string& reported, const std::string& reporter, int64_t timestamp, const std::string& message)
{
    Report("sys.chat.report", {{"reported_id", reported}, {"reporter_id", reporter}, {"message_length", int(TextLength(message))},
                                  {"message", message}, {"timestamp", timestamp}});
}
