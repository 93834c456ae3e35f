#include "sdk/analytics/Measures.h"

#include "engine/core/DateTime.h"
#include "engine/core/Numbers.h"
#include "engine/scene/Scene.h"
#include "engine/system/Clock.h"
#include "engine/system/Device.h"
#include "sdk/analytics/AnalyticsRemoteConfig.h"
#include "sdk/AnalyticsPackage.h"
#include "sdk/core/NativeInfo.h"
#include "sdk/core/NorvaneServiceFactory.h"

#include <algorithm>
#include <cmath>

namespace {

// A sign of life at an interval. Short pauses are filled afterwards, each sign with the moment at which it was due.
class HearBeatServiceBehaviour : public IServiceBehaviour, public Shared {
public:
    void Listen()
    {
        NorvaneServiceFactory::GetService<RemoteConfigProvider>()->OnRemoteConfigLoaded += Bind(this, &HearBeatServiceBehaviour::Begin);
    }
    int Priority() const override { return 20002; }

    void Update() override
    {
        if (!m_runs || Clock::Game() < m_next) return;
        AnalyticsPackage::Events().TrackHeartbeat();
        m_next = Clock::Game() + m_interval;
    }
    void PauseChanged(bool paused) override
    {
        if (AnalyticsRemoteConfig::HeartbeatPulseEnabled.value == 0) return;
        if (paused) {
            m_runs = false;
            m_pausedAt = DateTime::UtcNow();
            return;
        }
        const double gap = (DateTime::UtcNow() - m_pausedAt).TotalSeconds();
        if (m_pausedAt.IsSet() && gap <= AnalyticsRemoteConfig::HeartbeatBackfillThreshold.value) Backfill(ToInt(gap));
        Begin();
    }

private:
    void Begin()
    {
        if (AnalyticsRemoteConfig::HeartbeatPulseEnabled.value == 0 || m_runs) return;
        m_runs = true;
        m_interval = AnalyticsRemoteConfig::HeartbeatPulseInterval.value;
        m_next = 0;
    }
    void Backfill(int gap) const
    {
        const double interval = AnalyticsRemoteConfig::HeartbeatPulseInterval.value;
        DateTime moment = m_pausedAt;
        for (int left = int(gap / interval); left > 0; left--, moment = moment.AddSeconds(int(interval)))
            AnalyticsPackage::Events().TrackHeartbeat("backfill_generic", moment.ToFileTime());
    }

    bool m_runs = false;
    double m_interval = 0, m_next = 0; // s of the game's clock
    DateTime m_pausedAt;
};

// Average and deviation of the frame rate, for each period.
class FpsRecorderServiceBehaviour : public IServiceBehaviour, public Shared {
public:
    void Listen()
    {
        NorvaneServiceFactory::GetService<RemoteConfigProvider>()->OnRemoteConfigLoaded += Bind(this, &FpsRecorderServiceBehaviour::Begin);
    }
    int Priority() const override { return 20001; }

    void Update() override
    {
        const float frame = Clock::UnscaledDelta();
        if (m_period == 0 || frame <= 0) return;
        const float rate = 1 / frame;
        m_count++;
        if (frame > 1.f / float(TargetRate())) m_missed++;
        m_high = std::max(m_high, rate);
        m_low = m_count == 1 ? rate : std::min(m_low, rate);
        if (m_count == 1) m_end = Clock::Real() + m_period;
        const float before = m_mean;
        m_mean += (rate - m_mean) / float(m_count);
        m_squares += (rate - before) * (rate - m_mean);
        if (Clock::Real() > m_end && m_count > 1) Report();
    }

private:
    void Begin()
    {
        if (AnalyticsRemoteConfig::PerformanceFPSReportingEnabled.value == 0) return;
        m_period = std::clamp(AnalyticsRemoteConfig::PerformanceFPSReportingInterval.value, 4., 20.);
        Reset();
    }
    void Reset()
    {
        m_count = m_missed = 0;
        m_mean = m_squares = m_high = m_low = 0;
    }
    static int TargetRate()
    {
        const DeviceSettings& settings = Device::Settings();
        if (settings.verticalSync > 0) return std::max(30 / settings.verticalSync, 1);
        constexpr int kMost = 60; // while the game loads, frames come as quickly as they can
        return settings.targetFrameRate > 0 ? std::min(settings.targetFrameRate, kMost) : 30;
    }
    void Report()
    {
        const float count = float(m_count);
        AnalyticsPackage::Events().TrackFpsRecorder({NativeInfo::GetBatteryLevel(), m_mean, m_high, m_low, count,
            std::sqrt(m_squares / (count - 1)), SceneManager::GetActive().GetName(), "Startup", float(m_missed) / count});
        Reset();
    }

    double m_period = 0, m_end = 0; // s; no period: off
    int m_count = 0, m_missed = 0;
    float m_mean = 0, m_squares = 0, m_high = 0, m_low = 0;
};

template <class T>
Ptr<IServiceBehaviour> Make()
{
    const Ptr<T> made = New<T>();
    made->Listen();
    return made;
}

} // namespace

Ptr<IServiceBehaviour> MakeHeartbeat() { return Make<HearBeatServiceBehaviour>(); }
Ptr<IServiceBehaviour> MakeFpsRecorder() { return Make<FpsRecorderServiceBehaviour>(); }
