#include "net/NetworkReports.h"

#include "analytics/LKAnalyticsManager.h"
#include "app/home/BottomMenuController.h"
#include "app/home/MenuType.h"
#include "app/startup/SceneFlowManager.h"
#include "superstars/model/ShardDataManager.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/rows/WrestlerData.h"

void LKAnalyticsManager::TrackErrorNotification(const std::string& type, const std::string& number, const std::string& header,
    const std::string& message, const List<Ptr<WrestlerItem>>& superstars)
{
    Guarded("game_crash", [&] {
        const Value fields = ValueMap{{"type", type}, {"error_header", header}, {"error_message", message}, {"error_number", number},
            {"scene", NameOf(SceneFlowManager::GetCurrentScene())}};
        if (SceneFlowManager::InFrontEnd() && BottomMenuController::Instance())
            fields.Set("menu", NameOf(BottomMenuController::Instance()->m_CurrentMenu));
        for (int i = 0; i < superstars.Count(); ++i) {
            const Ptr<WrestlerItem>& one = superstars[size_t(i)];
            if (!one || !one->Form) continue;
            fields.Set("wrestler_" + std::to_string(i + 1), ShardDataManager::GetLongKey(one->Form->ID));
            fields.Set("wrestler_Talent_" + std::to_string(i + 1), one->Talent());
        }
        ReportMap("game_crash", fields);
    });
}

static void ReportReply(std::string_view event, const std::string& url, double seconds, bool isHttpError, bool isNetworkError, int status,
    bool isRetry, const std::string& more)
{
    LKAnalyticsManager::Report(
        event, {{"request_url", url}, {"response_in", seconds}, {"is_http_error", isHttpError}, {"is_network_error", isNetworkError},
                   {"http_status_code", status}, {"is_retry", isRetry}, {"more_info", more}});
}
void LKAnalyticsManager::TrackPlayerResponseEvent(
    const std::string& url, double seconds, bool isHttpError, bool isNetworkError, int status, bool isRetry, const std::string& more)
{
    ReportReply("response_network", url, seconds, isHttpError, isNetworkError, status, isRetry, more);
}
void LKAnalyticsManager::TrackPlayerResponseErrorEvent(
    const std::string& url, double seconds, bool isHttpError, bool isNetworkError, int status, bool isRetry, const std::string& more)
{
    ReportReply("response_network_error", url, seconds, isHttpError, isNetworkError, status, isRetry, more);
}
