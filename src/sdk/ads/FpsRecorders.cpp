#include "sdk/ads/FpsRecorders.h"

#include "engine/system/Clock.h"

DESCRIBE(FpsReporter) {}

FpsReporter& FpsReporter::RegisterRecorder(Ptr<IFpsRecorder> recorder)
{
    if (!m_recorders.Contains(recorder)) m_recorders.Add(std::move(recorder));
    return *this;
}
FpsReporter& FpsReporter::UnregisterRecorder(const Ptr<IFpsRecorder>& recorder)
{
    m_recorders.Remove(recorder);
    return *this;
}
FpsReporter& FpsReporter::ClearRecorders()
{
    m_recorders.clear();
    return *this;
}
void FpsReporter::OnFrame()
{
    for (const Ptr<IFpsRecorder>& recorder : List(m_recorders)) recorder->OnFrame(Clock::GameDelta());
}

void IntervalFpsRecorder::OnFrame(float deltaTime)
{
    m_frameCount++;
    m_aggregateTime += deltaTime;
    m_singleFrameMax = std::max(m_singleFrameMax, deltaTime);
    m_singleFrameMin = std::min(m_singleFrameMin, deltaTime);
}

void WelfordAggregate::Update(float value)
{
    m_count++;
    const float distance = value - m_mean;
    m_mean += distance / float(m_count);
    m_m2 += distance * (value - m_mean);
}
