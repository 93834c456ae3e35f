/*
 * Turns the duration of a frame into a rate and keeps running figures, so that no list of frames
 * is stored. OnFrame gathers them and calls RecordAndReset when a minute of real time is over.
 * That reports and sets m_n to 0, and the next frame opens a new period.
 */
#include "analytics/FPSRecorder.h"

#include "analytics/LKAnalyticsManager.h"
#include "app/assets/ZQXSceneManager.h"
#include "engine/scene/Scene.h"
#include "engine/system/Clock.h"

#include <cmath>

DESCRIBE(FPSRecorder) { SCENE("SpindleStartUpScene", Lasting::ThroughLoads); }

void FPSRecorder::OnFrame()
{
    constexpr double kPeriodLength = 60; // s
    const float delta = Clock::GameDelta();
    if (delta <= 0) return;
    const float rate = 1 / delta;
    if (m_n++ == 0) {
        m_low = m_high = rate;
        m_mean = m_squares = 0;
        m_periodEnd = Clock::Real() + kPeriodLength;
    }
    m_low = std::min(m_low, rate);
    m_high = std::max(m_high, rate);
    const double before = m_mean;
    m_mean += (rate - m_mean) / m_n;
    // Needs the mean from before and from after this frame. For rates of 30 and 60 the mean goes
    // from 30 to 45, and this adds 30 * 15 = 450.
    m_squares += (rate - before) * (rate - m_mean);
    if (Clock::Real() > m_periodEnd) RecordAndReset();
}

void FPSRecorder::RecordAndReset()
{
    if (m_n < 2) return;
    const Ref<ZQXSceneManager>& scenes = ZQXSceneManager::Instance();
    std::string scene = scenes ? scenes->CurrentLevelName() : "";
    if (scene.empty()) scene = SceneManager::GetActive().GetName(); // the start has its own way to the first one
    LKAnalyticsManager::Report("framerate", {{"scene", scene}, {"fps_average", float(m_mean)}, {"fps_low", m_low}, {"fps_high", m_high},
                                                {"fps_samples", m_n}, {"fps_stddev", float(std::sqrt(m_squares / (m_n - 1)))}});
    m_n = 0;
}
