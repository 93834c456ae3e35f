#include "app/startup/StartUpReports.h"

#include "analytics/TrackUIData_R49.h"
#include "core/TFUtils.h"
#include "engine/core/NotBuilt.h"
#include "ui/ScreenReports.h"

static void Track(TrackUIData_R49 event)
{
    event.screenId = "Scr_Start";
    event.screenName = "StartUpScreen";
    event.screenType = "screen";
    event.interactionType = "load";
    event.flowName = "account_recovery";
    // The first report is sent while the scene is being created, before the manager has registered itself; Instance finds it anyway.
    LKAnalyticsManager::TrackUI(event, true);
}

void StartUpReports::GameLoad() { Track({.category = "game_load"}); }

void StartUpReports::AutomaticLogin()
{
    Track({.category = "login",
        .subCategory = "returning_player_login",
        .interactionObject = "auto_login",
        .interactionObjectCategory = TFUtils::GetIOSInt() > 0 ? "ios" : "android"});
}

void StartUpReports::RestoredAccount() { Track({.category = "login", .subCategory = "returning_player_login"}); }

void LKAnalyticsManager::ReportStartupTime(const std::string& label) { NOT_BUILT(); }
void LKAnalyticsManager::TrackExceptionEvent(const std::string& condition, const std::string& stack) { NOT_BUILT(); }
void LKAnalyticsManager::TrackHardQuitEvent(const std::string& info) { NOT_BUILT(); }
void LKAnalyticsManager::TrackFirstStepFTUE(const std::string& step) { NOT_BUILT(); }
void LKAnalyticsManager::TrackConnect(const std::string& connection) { NOT_BUILT(); }
void LKAnalyticsManager::TrackFacebookConnect(const std::string& id, const std::string& mail) { NOT_BUILT(); }
void LKAnalyticsManager::TrackStartupBPProcessingEvent(const std::string& detail, int64_t bytes) { NOT_BUILT(); }
void LKAnalyticsManager::TrackStartupTimingEvent(
    const std::string& phase, double start, double duration, double total, const std::string& size, const std::string& unfinished)
{
    NOT_BUILT();
}
