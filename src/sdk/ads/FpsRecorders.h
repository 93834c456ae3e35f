#pragma once
#include "engine/core/List.h"
#include "engine/core/Ptr.h"
#include "engine/scene/Component.h"

#include <limits>

// How smoothly the game runs while an advert lies over it. A reporter on some object tells its recorders of each frame:
//
//     const auto frames = New<IntervalFpsRecorder>();
//     reporter->RegisterRecorder(frames);
class IFpsRecorder {
public:
    virtual ~IFpsRecorder() = default;
    virtual void OnFrame(float deltaTime) = 0;
};

class FpsReporter : public Component {
    COMPONENT(FpsReporter, Component)
public:
    FpsReporter& RegisterRecorder(Ptr<IFpsRecorder> recorder);
    FpsReporter& UnregisterRecorder(const Ptr<IFpsRecorder>& recorder);
    FpsReporter& ClearRecorders();
    void OnFrame() override;

private:
    List<Ptr<IFpsRecorder>> m_recorders;
};

class IntervalFpsRecorder : public IFpsRecorder {
public:
    void OnFrame(float deltaTime) override;
    float FpsAvg() const { return float(m_frameCount) / m_aggregateTime; }
    float FpsMin() const { return 1 / m_singleFrameMax; }
    float FpsMax() const { return 1 / m_singleFrameMin; }

private:
    float m_singleFrameMax = std::numeric_limits<float>::lowest(), m_singleFrameMin = std::numeric_limits<float>::max();
    int m_frameCount = 0;
    float m_aggregateTime = 0;
};

// Mean and variance in one pass, by Welford.
class WelfordAggregate {
public:
    void Update(float value);
    float Mean() const { return m_mean; }
    float Variance() const { return m_count >= 3 ? m_m2 / float(m_count - 1) : 0; }

private:
    int m_count = 0;
    float m_mean = 0, m_m2 = 0;
};

class WelfordRecorder : public IFpsRecorder {
public:
    void OnFrame(float deltaTime) override { m_welfordAggregate.Update(1 / deltaTime); }
    float Mean() const { return m_welfordAggregate.Mean(); }
    float Variance() const { return m_welfordAggregate.Variance(); }

private:
    WelfordAggregate m_welfordAggregate;
};

template <class L, class R>
class BinaryRecorder : public IFpsRecorder {
public:
    BinaryRecorder(Ptr<L> left, Ptr<R> right) : Left(std::move(left)), Right(std::move(right)) {}
    void OnFrame(float deltaTime) override
    {
        Left->OnFrame(deltaTime);
        Right->OnFrame(deltaTime);
    }
    const Ptr<L> Left;
    const Ptr<R> Right;
};
