#pragma once
#include "sdk/config/RemoteConfig.h"

// What the makers can tune of the reports. Waits, limits and the flush count from the next start on.
struct AnalyticsRemoteConfig : IRemoteConfigProcessor {
    static Tunable HeartbeatPulseInterval, HeartbeatPulseEnabled, HeartbeatSamplingId, HeartbeatBackfillThreshold,
        PerformanceFPSReportingEnabled, PerformanceFPSReportingInterval, FlushTime, RegisterRetryBaseDelay, RegisterRetryMaxDelay,
        SendEventsRetryBaseDelay, SendEventsRetryMaxDelay, SendEventsRetryMaxRetries, MaxStoredBatches;

    void LoadCachedValues() override;
    void StoreValues() override;
    void ProcessRemoteConfig(const Value& document) override;
};
