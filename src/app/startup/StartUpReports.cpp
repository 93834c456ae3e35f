#include "app/startup/StartUpReports.h"

#include "analytics/LKAnalyticsManager.h"
#include "analytics/TrackUIData_R49.h"
#include "app/assets/ZQXAssetBundleManager.h"
#include "app/profile/SCSUserAttributes.h"
#include "app/startup/SpindleSessionManager.h"
#include "core/TFUtils.h"
#include "engine/core/Post.h"
#include "engine/system/Clock.h"
#include "engine/system/Preferences.h"
#include "sdk/AnalyticsPackage.h"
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

// ---- The makers follow how long each phase takes, and what goes wrong

// All labels since the first one, through every reload of the game.
void LKAnalyticsManager::ReportStartupTime(const std::string& label)
{
    static std::optional<double> s_first, s_before;
    if (!IsMainThread()) return;
    const double now = Clock::Real();
    const auto report = [](const std::string& phase, double duration, double total) {
        Report("startup_timing", {{"phase_completed", phase}, {"phase_time", duration}, {"total_time", total}});
    };
    if (!s_before) s_before = now;
    if (!s_first) {
        s_first = now;
        report("START", 0, 0);
    }
    report(label, now - *s_before, now - *s_first);
    s_before = now;
}
void LKAnalyticsManager::TrackStartupTimingEvent(
    const std::string& phase, double start, double duration, double total, const std::string& size, const std::string& unfinished)
{
    const std::string user = Preferences::GetText("NorvaneProfile.UserId");
    Report(
        "startup_timing", {{"phase_completed", phase}, {"start_time", start}, {"phase_time", duration}, {"total_time", total},
                              {"data_size", size}, {"loading_states", unfinished}, {"pref_user_id", user.empty() ? Value() : Value(user)}});
}
void LKAnalyticsManager::TrackStartupBPProcessingEvent(const std::string& detail, int64_t bytes)
{
    Report("bp_processing", {{"details", detail}, {"mem_used", bytes}});
}
void LKAnalyticsManager::TrackExceptionEvent(const std::string& condition, const std::string& stack, const std::string& location)
{
    Report("exception_in_game",
        {{"exception_location", location, !location.empty()}, {"exception_condition", condition}, {"exception_stackTrace", stack}});
}
void LKAnalyticsManager::TrackPlayerLogEvent(const std::string& log, const std::string& location)
{
    Report("player_log", {{"player_log_trigger_location", location}, {"player_log_data", log}});
}
void LKAnalyticsManager::TrackHardQuitEvent(const std::string& info) { Report("hard_quit", {{"hard_quit_info", info}}); }

// ---- A new player's way to the first match

void LKAnalyticsManager::TrackFirstStepFTUE(const std::string& step)
{
    constexpr const char *kFinished = "FinishFirstStepFTUE", *kLast = "LoadCharacterAssetBundles";
    if (ZQXAssetBundleManager::isLoadedResource() || Preferences::GetInt(kFinished) == 1) return;
    const Ref<SpindleSessionManager>& session = SpindleSessionManager::Instance();
    const bool hasVariant = session && session->SCSUserAttributes;
    Report("first_step_ftue",
        {{"step_name", step}, {"fte_version", hasVariant ? session->SCSUserAttributes->ModularFTUEBlueprintID() : std::string()}});
    if (step == kLast) Preferences::SetInt(kFinished, 1);
}

// ---- Accounts

void LKAnalyticsManager::TrackConnect(const std::string& connection) { Report("sys.connect", {{"connection", connection}}); }
void LKAnalyticsManager::TrackFacebookConnect(const std::string& id, const std::string& mail)
{
    AnalyticsPackage::Events().TrackConnect({.context = "connect", .email = mail, .id = id});
}
