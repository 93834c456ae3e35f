#include "analytics/StartupCompleteTracker.h"

#include "analytics/LKAnalyticsManager.h"
#include "app/profile/PlayerInfoScript.h"
#include "app/profile/PlayerReports.h"
#include "app/startup/SpindleStartUpScene.h"
#include "app/startup/StartUpReports.h"
#include "battle/BattleReports.h"
#include "engine/core/Guard.h"
#include "engine/core/Routine.h"
#include "engine/system/Clock.h"
#include "sdk/AnalyticsPackage.h"

// Frames are smooth from 29 a second on. Nobody waits longer for them than 3 s.
static Routine ReportOnceSmooth()
{
    constexpr float kSmooth = 1.0f / 29;
    const double deadline = Clock::Real() + 3;
    co_await Until([deadline] { return Clock::SmoothDelta() <= kSmooth || Clock::Real() > deadline; });
    if (!StartupCompleteTracker::minimizeAppDuringLoading)
        Guarded("the end of the start", [&] {
            LKAnalyticsManager::TrackStartupTimingEvent("TrackStartupComplete", Clock::Real(), 0, deadline, "0", "");
            AnalyticsPackage::Events().TrackStartupComplete();
        });
    SpindleStartUpScene::Instance()->SentStartupTime = StartupCompleteTracker::HasTrackedStartupComplete = true;
}

void StartupCompleteTracker::TrackStartupComplete()
{
    LKAnalyticsManager::TrySendAutoLoss();
    if (PlayerInfoScript::LoadAnalyticsRepopulate()) { // this device has got another account
        LKAnalyticsManager::PopulateDevicePropertiesForUser();
        PlayerInfoScript::SaveAnalyticsRepopulate(false);
    }
    if (!HasTrackedStartupComplete) SpindleStartUpScene::Instance()->StartRoutine(ReportOnceSmooth());
}
