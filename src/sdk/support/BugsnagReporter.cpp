// Hands reports of faults to a service outside, on a share of all devices that the makers set.
#include "engine/core/Log.h"
#include "engine/core/Map.h"
#include "engine/core/Numbers.h"
#include "engine/core/Text.h"
#include "engine/system/App.h"
#include "engine/system/NativeLayer.h"
#include "engine/system/Preferences.h"
#include "sdk/config/RemoteConfig.h"
#include "sdk/core/CommonConfig.h"
#include "sdk/core/ErrorReporterManager.h"
#include "sdk/core/NorvaneSdkPackage.h"
#include "sdk/core/NorvaneServiceFactory.h"
#include "sdk/core/Tools.h"

static constexpr char kBugsnag[] = "Bugsnag";

namespace {

struct BugsnagRemoteConfig : IRemoteConfigProcessor {
    using Kind = Tunable::Kind;
    static constexpr Tunable::Range kAny{-1e9, 1e9}, kYesOrNo{0, 1};
    struct Row {
        const char* option; // of the service
        Tunable value;
        const char* shipped; // the file's own default, if it has one
    };
    // The section is "error_reporter"."bugsnag".
    inline static Tunable percentage{
        "QV.ErrorReporter.BugsnagReportPercentage", "bugsnag", "bugsnag_report_percentage", 100, {0, 100}, Kind::Int};
    inline static Row rows[] = {
        {"maximumBreadcrumbs",
            {"QV.ErrorReporter.BugsnagMaximumBreadcrumbs", "bugsnag", "bugsnag_max_breadcrumbs", 25, {0, 100}, Kind::Int},
            "BugsnagMaximumBreadcrumbs"},
        {"autoTrackSessions",
            {"QV.ErrorReporter.BugsnagAutocaptureSession", "bugsnag", "bugsnag_autocapture_sessions", 1, kYesOrNo, Kind::Flag},
            "BugsnagAutoCaptureSessions"},
        {"autoDetectAnrs", {"QV.ErrorReporter.BugsnagAutodetectAnrs", "bugsnag", "bugsnag_auto_detect_anrs", 1, kYesOrNo, Kind::Flag},
            "BugsnagAutoDetectAnrs"},
        {"autoDetectErrors", {"QV.ErrorReporter.BugsnagAutoNotify", "bugsnag", "bugsnag_auto_notify", 1, kYesOrNo, Kind::Flag},
            "BugsnagAutoNotify"},
        {"secondsPerUniqueLog",
            {"QV.ErrorReporter.BugsnagUniqueLogsTimePeriod", "bugsnag", "bugsnag_unique_logs_time_period", 5, {0, 1e6}, Kind::Int},
            "UniqueLogsTimePeriod"},
        {"enabledBreadcrumbTypes",
            {"QV.ErrorReporter.BugsnagEnabledBreadcrumbTypes", "bugsnag", "bugsnag_enabled_breadcrumb_types", -1, kAny, Kind::Int},
            "EnabledBreadcrumbTypes"},
        {"reportUncaughtExceptionsAsHandled",
            {"QV.ErrorReporter.BugsnagUncaughtExceptionsHandled", "bugsnag", "bugsnag_uncaught_exceptions_handled", 1, kYesOrNo,
                Kind::Flag},
            nullptr},
    };
    // Levels are words.
    struct Level {
        const char *option, *preference, *key, *shipped;
        std::string otherwise, value;
    };
    static std::string ReadLevel(const std::string& word)
    {
        static constexpr std::string_view kWords[] = {"error", "assert", "warning", "log", "exception"};
        const std::string read = ToLower(word);
        return std::ranges::find(kWords, read) == std::end(kWords) ? "error" : read;
    }
    inline static Level levels[] = {
        {"notifyLogLevel", "QV.ErrorReporter.BugsnagNotifyLevel", "bugsnag_notify_level", "BugsnagNotifyLevel", "exception"},
        {"breadcrumbLogLevel", "QV.ErrorReporter.BugsnagBreadcrumbLogLevel", "bugsnag_breadcrumb_log_level", "BreadcrumbLogLevel", "log"},
    };

    void LoadCachedValues() override
    {
        const Value file = SdkFiles::ReadShipped("Norvane/BugsnagConfig");
        const auto shipped = [&](const char* name) { return name && file.IsMap() ? file.Find(name) : nullptr; };
        for (Row& row : rows)
            if (const Value* value = shipped(row.shipped)) row.value.otherwise = value->To<double>();
        for (Level& level : levels)
            if (const Value* value = shipped(level.shipped)) level.otherwise = ReadLevel(value->To<std::string>());
        percentage.Load();
        for (Row& row : rows) row.value.Load();
        for (Level& level : levels) level.value = ReadLevel(Preferences::GetText(level.preference, level.otherwise));
    }
    void StoreValues() override
    {
        percentage.Store();
        for (const Row& row : rows) row.value.Store();
        for (const Level& level : levels) Preferences::SetText(level.preference, level.value);
    }
    void ProcessRemoteConfig(const Value& document) override
    {
        const Value* reporter = document.Find("error_reporter");
        if (!reporter || !reporter->IsMap() || !reporter->Contains("bugsnag")) return;
        percentage.Read(*reporter);
        for (Row& row : rows) row.value.Read(*reporter);
        for (Level& level : levels)
            if (const Value* word = reporter->Find("bugsnag")->Find(level.key)) level.value = ReadLevel(word->To<std::string>());
    }
};

class BugsnagReporter : public IErrorReporter {
public:
    // Without a key nothing is reported.
    static Ptr<BugsnagReporter> Start()
    {
        const Value config = SdkFiles::ReadShipped("Norvane/BugsnagConfig");
        const Ptr<CommonConfig> common = CommonConfig::GetConfig(false);
        const bool isProduction = common && common->IsProductionMode();
        const Value* key = config.IsMap() ? config.Find(isProduction ? "BugsnagProdAndroidApiKey" : "BugsnagDevAndroidApiKey") : nullptr;
        if (!key || !key->IsText() || key->Text().empty()) return nullptr;
        ValueMap options{{"apiKey", *key}, {"releaseStage", isProduction ? "production" : "development"}};
        for (const auto& row : BugsnagRemoteConfig::rows) options.Set(row.option, ToInt(row.value.value));
        for (const auto& level : BugsnagRemoteConfig::levels) options.Set(level.option, level.value);
        if (options["autoDetectErrors"] == Value(0)) options.Set("autoDetectAnrs", 0);
        NativeLayer::Call(kBugsnag, "start", {Value(std::move(options))});
        const auto reporter = New<BugsnagReporter>();
        reporter->SetCustomData("app", "sdkVersion", "5.0.9");
        return reporter;
    }

    void Log(const std::string& message, const std::string& breadcrumb) override
    {
        m_lastBreadcrumb = message;
        NativeLayer::Call(kBugsnag, "leaveBreadcrumb", {breadcrumb, "log", Value(ValueMap{{"message", message}})});
    }
    void SetUserId(const std::string& userId) override { NativeLayer::Call(kBugsnag, "setUserId", {userId}); }
    void SetUserName(const std::string& name) override { NativeLayer::Call(kBugsnag, "setUserName", {name}); }
    void SetEmail(const std::string& email) override { NativeLayer::Call(kBugsnag, "setUserEmail", {email}); }
    void SetHalcyonToken(const std::string& token) override { SetCustomData("user", "deviceToken", token); }
    void SetCustomData(const std::string& category, const std::string& name, const std::string& value) override
    {
        Value& section = m_metadata.Make(category);
        if (!section) section = ValueMap();
        section.Set(name, value);
        NativeLayer::Call(kBugsnag, "addMetadata", {category, section});
    }
    void ReportException(const std::string& error, const std::string& context, const Value& metadata) override
    {
        const Value more = metadata.IsMap() ? Value(ValueMap(metadata.Map())) : Value(ValueMap());
        if (!m_lastBreadcrumb.empty()) more.Set("last_breadcrumb_name", m_lastBreadcrumb);
        NativeLayer::Call(kBugsnag, "notify", {error, context, more});
    }
    void FocusChanged(bool hasFocus) override { NativeLayer::Call(kBugsnag, "setInForeground", {hasFocus}); }
    void PauseChanged(bool paused) override { FocusChanged(!paused); }

private:
    Map<std::string, Value> m_metadata;
    std::string m_lastBreadcrumb;
};

class BugsnagPackage : public GenericSdkPackageSetup {
public:
    BugsnagPackage() : GenericSdkPackageSetup({80, "com.norvane.sdk.bugsnag", "bugsnag", "5.4.2-1.2.3"}) {}
    void Init() override
    {
        if (!ShouldEnableFeature("Bugsnag", ToInt(BugsnagRemoteConfig::percentage.value))) return;
        if (const Ptr<BugsnagReporter> reporter = BugsnagReporter::Start())
            NorvaneServiceFactory::GetService<ErrorReporterManager>()->AddErrorReporter("bugsnag", reporter, true);
    }
};

} // namespace

static const bool s_registered = App::onRegister.Add([] {
    NorvaneSdkPackageSetupRepository::RegisterPackage(New<BugsnagPackage>());
    RemoteConfigProcessors::AddRemoteConfigProcessor(New<BugsnagRemoteConfig>());
});
