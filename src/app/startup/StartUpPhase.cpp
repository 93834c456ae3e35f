#include "app/startup/StartUpPhase.h"

#include "app/startup/SpindleStartUpScene.h"
#include "app/startup/StartUpReports.h"
#include "core/PerformanceTuner.h"
#include "core/TFUtils.h"
#include "engine/system/Clock.h"
#include "engine/system/Device.h"
#include "engine/system/Frame.h"

#include <cstdio>
#include <fstream>

static bool PrintsTimes() { return Device::CommandLine().Contains("--times"); }

static int s_running = 0;
static double s_lastBegan = 0;

StartUpPhase::StartUpPhase(const char* label) : m_label(label), m_started(Clock::Real())
{
    ++s_running;
    s_lastBegan = m_started;
    PerformanceTuner::SetMode(PerformanceTuner::PerformanceMode::Loading);
}

StartUpPhase::~StartUpPhase()
{
    if (--s_running == 0) PerformanceTuner::SetMode(PerformanceTuner::PerformanceMode::Gameplay);
}

// A phase that lasts longer waits for the network, which comes no sooner for it.
static const bool s_endsHurry = OnStep(FrameStep::EndOfFrame, [] {
    constexpr double kLongestHurry = 5;
    if (s_running > 0 && Clock::Real() > s_lastBegan + kLongestHurry)
        PerformanceTuner::SetMode(PerformanceTuner::PerformanceMode::Gameplay);
});

void StartUpPhase::Done(const std::string& dataSize) const
{
    const double now = Clock::Real(), duration = now - m_started;
    if (PrintsTimes()) std::printf("%6.0f ms %6.0f ms  %s\n", now * 1000, duration * 1000, m_label);
    const std::string unfinished = SpindleStartUpScene::GetAllUnfinishLoadingState();
    LKAnalyticsManager::TrackStartupTimingEvent(m_label, m_started, duration, now, dataSize, unfinished);
}

void StartUpPhase::ProbeMemory(const char* detail)
{
    LKAnalyticsManager::TrackStartupBPProcessingEvent(detail, TFUtils::GetCurrentMemoryUsage());
}

void StartUpPhase::PrintResidentMemory()
{
    static constexpr std::string_view kPeak = "VmHWM:"; // in kB
    if (!PrintsTimes()) return;
    std::ifstream status("/proc/self/status");
    for (std::string line; std::getline(status, line);)
        if (line.starts_with(kPeak)) std::printf("%6.0f MB resident\n", std::atof(&line[kPeak.size()]) / 1024);
}
