#include "app/startup/StartUpReports.h"

#include "analytics/LKAnalyticsManager.h"
#include "analytics/TrackUIData_R49.h"
#include "core/TFUtils.h"

static void Track(TrackUIData_R49 event)
{
    event.screenId = "Scr_Start";
    event.screenName = "StartUpScreen";
    event.screenType = "screen";
    event.interactionType = "load";
    event.flowName = "account_recovery";
    // The first report is sent while the scene is being created, before the manager has registered itself; Instance finds it anyway.
    if (const Ref<LKAnalyticsManager> analytics = LKAnalyticsManager::Instance()) analytics->TrackUI(event, true);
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
