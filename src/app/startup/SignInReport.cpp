#include "app/startup/SignInReport.h"

#include "analytics/LKAnalyticsManager.h"
#include "core/ZQXLocalization.h"
#include "engine/ui/Text.h"
#include "ui/ScreenInfo.h"

static void Report(const SignInScreen& screen, TrackUIData_R49 data)
{
    data.screenId = screen.id;
    data.screenName = screen.name;
    data.subCategory = screen.category;
    data.screenType = "pop-up";
    data.category = "login";
    data.flowName = "account_recovery";
    if (LKAnalyticsManager::HasInstance()) LKAnalyticsManager::Instance()->TrackUI(data, true);
}

void ReportShown(const SignInScreen& screen, const TrackUIData_R49& previous)
{
    TrackUIData_R49 data = previous;
    data.interactionType = "load";
    data.interactionObjectCategory = "display";
    Report(screen, data);
}
void ReportTap(const SignInScreen& screen, const char* object, const char* objectCategory)
{
    Report(screen, {.interactionType = "tap", .interactionObject = object, .interactionObjectCategory = objectCategory});
}

TrackUIData_R49 PreviousScreen(const ScreenInfo& info)
{
    return {.previousScreenId = info.TryGet<std::string>("previous_screen_id"), .previousScreenName = info.TryGet<std::string>("previous_screen_name"),
            .previousScreenCategory = info.TryGet<std::string>("previous_screen_category")};
}

void ShowTerms(Text& label)
{
    label.GetObject().SetActive(true);
    label.SetText(ZQXLocalization::Get("!!R493_TOAST_TERM_OF_SERVICE"));
}
