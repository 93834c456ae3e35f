#include "sdk/analytics/AnalyticsRemoteConfig.h"

#include "engine/core/Random.h"
#include "engine/system/Preferences.h"

static constexpr double kAny = 1e9, kSome = 0.001;
static constexpr auto kInt = Tunable::Kind::Int, kFlag = Tunable::Kind::Flag;

using Config = AnalyticsRemoteConfig;
Tunable Config::HeartbeatPulseInterval{"QV.Heartbeat.Interval", "heartbeat", "interval", 15, {1, 60}};
Tunable Config::HeartbeatPulseEnabled{"QV.Heartbeat.Enabled", "heartbeat", "enabled", 1, {0, 1}, kFlag};
Tunable Config::HeartbeatSamplingId{"QV.Heartbeat.SamplingId", "", "", 100, {1, 100}, kInt};
Tunable Config::HeartbeatBackfillThreshold{"QV.Heartbeat.BackfillThreshold", "heartbeat", "backfill_threshold", 60, {1, 60}};
Tunable Config::PerformanceFPSReportingEnabled{
    "QV.Performance.FPSReportingEnabled", "performance_reporting", "fps_reporting_enabled", 1, {0, 1}, kFlag};
Tunable Config::PerformanceFPSReportingInterval{
    "QV.Performance.FPSReportingInterval", "performance_reporting", "fps_reporting_interval", 60, {1, kAny}};
Tunable Config::FlushTime{"QV.Analytics.FlushTime", "analytics_config", "flush_time", 120, {1, kAny}, kInt};
Tunable Config::RegisterRetryBaseDelay{
    "QV.Analytics.RegisterBaseDelay", "analytics_config", "register_retry_base_delay", 0.5, {kSome, kAny}};
Tunable Config::RegisterRetryMaxDelay{"QV.Analytics.RegisterMaxDelay", "analytics_config", "register_retry_max_delay", 15, {kSome, kAny}};
Tunable Config::SendEventsRetryBaseDelay{
    "QV.Analytics.SendEventsBaseDelay", "analytics_config", "send_events_retry_base_delay", 0.5, {kSome, kAny}};
Tunable Config::SendEventsRetryMaxDelay{
    "QV.Analytics.SendEventsMaxDelay", "analytics_config", "send_events_retry_max_delay", 5, {kSome, kAny}};
Tunable Config::SendEventsRetryMaxRetries{
    "QV.Analytics.SendEventsMaxRetries", "analytics_config", "send_events_retry_max_retries", 5, {1, kAny}, kInt};
Tunable Config::MaxStoredBatches{"QV.Analytics.MaxBatchesStored", "analytics_config", "max_batches_stored", 300, {1, kAny}, kInt};

static Tunable* const kAll[] = {&Config::HeartbeatPulseInterval, &Config::HeartbeatPulseEnabled, &Config::HeartbeatSamplingId,
    &Config::HeartbeatBackfillThreshold, &Config::PerformanceFPSReportingEnabled, &Config::PerformanceFPSReportingInterval,
    &Config::FlushTime, &Config::RegisterRetryBaseDelay, &Config::RegisterRetryMaxDelay, &Config::SendEventsRetryBaseDelay,
    &Config::SendEventsRetryMaxDelay, &Config::SendEventsRetryMaxRetries, &Config::MaxStoredBatches};

void AnalyticsRemoteConfig::LoadCachedValues()
{
    for (Tunable* one : kAll) one->Load();
}
void AnalyticsRemoteConfig::StoreValues()
{
    for (const Tunable* one : kAll) one->Store();
}

void AnalyticsRemoteConfig::ProcessRemoteConfig(const Value& document)
{
    // Each installation draws a number once; the share of those that send a heartbeat is measured against it.
    constexpr int kNotDrawn = 100;
    HeartbeatSamplingId.Load();
    if (HeartbeatSamplingId.value == kNotDrawn) {
        HeartbeatSamplingId.value = Random::Between(1, kNotDrawn - 1);
        HeartbeatSamplingId.Store();
        Preferences::Save();
    }
    for (Tunable* one : kAll)
        if (*one->key) one->Read(document);
    if (const Value* heartbeat = document.Find("heartbeat"); heartbeat && heartbeat->IsMap()) {
        const Value* percentage = heartbeat->Find("samplingPercentage");
        if ((percentage ? percentage->To<int>() : 0) < HeartbeatSamplingId.value) HeartbeatPulseEnabled.value = 0;
    }
}
