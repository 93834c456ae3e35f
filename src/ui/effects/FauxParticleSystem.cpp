#include "ui/effects/FauxParticleSystem.h"

#include "engine/core/Random.h"
#include "engine/scene/Instantiate.h"
#include "engine/system/Clock.h"
#include "engine/ui/Image.h"
#include "engine/ui/RectTransform.h"
#include "ui/TemplateParts.h"
#include "ui/tweens/TweenAlpha.h"
#include "ui/tweens/TweenColor.h"
#include "ui/tweens/TweenPosition.h"
#include "ui/tweens/TweenRotation.h"
#include "ui/tweens/TweenScale.h"
#include "ui/tweens/UITweenController.h"

DESCRIBE(FauxParticleSystem)
{
    FIELDS(isPaused, OneShotCount, DieOutCount, WarmUp, maxParticles, delayRange, lifetimeRange, sourceParticles)
    FIELDS(isTweenPos, posXAmp, posYAmp, posXRandom, posYRandom, posXToRandom, posYToRandom, isToOrFromRandomEdge, posXRandomOffset,
        posYRandomOffset, chanceOffsetTowardsCenter, offsetThresholdX, offsetThresholdY, posCurve)
    FIELDS(isTweenRotation, rotationAmp, rotationRandom, rotationToRandom, isRotEitherOrRandom, rotationRandomOffset, rotationCurve)
    FIELDS(isTweenScale, scaleXAmp, scaleYAmp, scaleXRandom, scaleYRandom, scaleXToRandom, scaleYToRandom, scaleXRandomOffset,
        scaleYRandomOffset, isRandomFlipX, isRandomFlipY, isLockAspect, scaleCurve)
    FIELDS(isTweenAlpha, alphaAmp, alphaRandom, alphaToRandom, alphaCurve, isTweenColor, colors, isFromColorRandom, isToColorRandom,
        colorCurve)
}

static float RandomIn(Vector2 range) { return Random::Between(range.x, range.y); }
static bool Coin() { return Random::Value() > 0.5f; }

// ---- Life of the emitter

void FauxParticleSystem::OnEnabled()
{
    if (isDestroyed) InitSystem();
}

void FauxParticleSystem::InitSystem()
{
    isDestroyed = false;
    int count = maxParticles;
    if (count == -1) count = OneShotCount;
    if (count == -1) count = delayRange.x > 0 ? int(std::ceil(lifetimeRange.y / delayRange.x)) : 1;
    if (!std::exchange(m_isSetUp, true)) {
        particles.resize(size_t(std::max(count, 1)));
        for (size_t i = 0; i < particles.size() && !sourceParticles.empty(); ++i)
            if (const Ref<Image> source = sourceParticles[i % sourceParticles.size()])
                particles[i] = Instantiate(source, source->GetObject().GetParent());
    }
    for (const List<Ref<Image>>* images : {&sourceParticles, &particles})
        for (const Ref<Image>& image : *images) Switch(image, false);
    rateTarget = FramesToNext();
    if (WarmUp && !isPaused) SimulatePastParticles();
}

void FauxParticleSystem::ReCalcFPS() { fps = int(std::lround(1 / std::max(Clock::GameDelta(), 0.001f))); }

void FauxParticleSystem::IncrementParticleIndex()
{
    if (++curParticleIndex >= particles.Count()) curParticleIndex = 0;
}

int FauxParticleSystem::FramesToNext() const { return int(std::ceil(RandomIn(delayRange * float(fps)))); }

void FauxParticleSystem::OnFrame()
{
    if (particles.empty() || isDestroyed) return;
    const bool diesOut = OneShotCount != -1 || (DieOutCount != -1 && DieOutCounter >= DieOutCount);
    if (diesOut) {
        if (DieOutCountDownTotal > 0 && DieOutCountDownTotal < DieOutCountDownCurrent) return ResetFPS();
        ++DieOutCountDownCurrent;
    }
    if (rateTicker < rateTarget) {
        ++rateTicker;
        return;
    }
    ReCalcFPS();
    IncrementParticleIndex();
    rateTicker = 0;
    rateTarget = FramesToNext();
    if (isPaused) return;
    if (OneShotCount == -1) return Launch();
    if (std::exchange(OneShotFired, true)) return;
    for (int i = 0; i < OneShotCount; ++i) {
        Launch();
        IncrementParticleIndex();
    }
}

void FauxParticleSystem::SimulatePastParticles()
{
    const int count = particles.Count();
    for (int i = count - 2; i > 0; --i) {
        IncrementParticleIndex();
        Launch(float(i) / float(count - 1));
    }
}

void FauxParticleSystem::ResetFPS()
{
    for (const Ref<Image>& image : particles)
        if (image) DestroySoon(&image->GetObject());
    particles.clear();
    m_isSetUp = OneShotFired = false;
    isDestroyed = true;
    DieOutCounter = DieOutCountDownTotal = DieOutCountDownCurrent = curParticleIndex = fps = rateTicker = rateTarget = 0;
    GetObject().SetActive(false);
}

// ---- A particle

// `past`: how much of its life it has had already, 0 to 1.
void FauxParticleSystem::Launch(float past)
{
    const Ref<Image> image = particles[size_t(curParticleIndex)];
    const float lifetime = RandomIn(lifetimeRange);
    if (DieOutCount != -1 || OneShotCount != -1) {
        ++DieOutCounter;
        constexpr float kBurstFrameRate = 60;
        if (OneShotCount != -1) DieOutCountDownTotal = int(std::ceil(lifetime * kBurstFrameRate));
        else DieOutCountDownTotal = std::max(DieOutCountDownTotal, int(std::ceil(lifetime * float(fps))));
    }
    if (!image) return;
    // A particle that still lives here must not end in the usual way, which would switch off its successor.
    Ref<UITweenController> controller = image->GetComponent<UITweenController>();
    if (controller) controller->ForceEnd();

    const float seconds = past == kWhole ? lifetime : lifetime * (1 - past);
    past = std::max(past, 0.0f);
    if (isTweenPos) TweenPlace(seconds, past);
    if (isTweenRotation) TweenTurn(seconds, past);
    if (isTweenScale) TweenSize(seconds, past);
    if (isTweenAlpha || isTweenColor) TweenLook(seconds, past);

    image->GetObject().SetActive(true);
    if (!controller) { // it gathers the tweens that are there
        controller = &image->GetObject().AddComponent<UITweenController>();
        controller->DisableInput = false;
        controller->EnableOnPlayIfDisabled = false;
        controller->ResetOnPlay = true;
    }
    controller->Play(false);
}

template <class Tween>
Tween& FauxParticleSystem::Prepare(const Curve& curve, float seconds)
{
    SceneObject& object = particles[size_t(curParticleIndex)]->GetObject();
    Tween& tween = object.GetOrAddComponent<Tween>();
    tween.target = &object.GetRectTransform();
    tween.duration = seconds;
    tween.animationCurve = curve;
    tween.disableWhenFinished = true;
    return tween;
}

// Sets the ends of a tween. A particle that has lived a part of its life starts that far along the way.
template <class Tween, class T>
static void SetEnds(Tween& tween, const T& from, const T& to, float past)
{
    tween.from = Lerp(from, to, past);
    tween.to = to;
}

// An offset of the whole path, not too near to the last one.
Vector2 FauxParticleSystem::PathOffset()
{
    auto draw = [](Vector2 range, float threshold, float last) {
        float offset = RandomIn(range);
        if (threshold != -1 && GetDifference(range.x, range.y) > 2 * threshold)
            for (int i = 0; i < 10 && GetDifference(offset, last) < threshold; ++i) offset = RandomIn(range);
        return offset;
    };
    lastOffsetPosition = {
        draw(posXRandomOffset, offsetThresholdX, lastOffsetPosition.x), draw(posYRandomOffset, offsetThresholdY, lastOffsetPosition.y)};
    if (chanceOffsetTowardsCenter == -1) return lastOffsetPosition;
    auto pull = [this](float offset) { return Lerp(offset, RandomIn({0, offset}), chanceOffsetTowardsCenter); };
    return {pull(lastOffsetPosition.x), pull(lastOffsetPosition.y)};
}

void FauxParticleSystem::TweenPlace(float seconds, float past)
{
    const Vector2 offset = PathOffset();
    Vector2 start{RandomIn(posXRandom), RandomIn(posYRandom)}, end{RandomIn(posXToRandom), RandomIn(posYToRandom)};
    if (isToOrFromRandomEdge) {
        const auto edgeOf = [](Vector2 range) { return Coin() ? range.x : range.y; };
        if (Coin()) {
            start.x = edgeOf(posXRandom);
            end.x = edgeOf(posXToRandom);
        } else {
            start.y = edgeOf(posYRandom);
            end.y = edgeOf(posYToRandom);
        }
    }
    SetEnds(Prepare<TweenPosition>(posCurve, seconds), Vector3(offset + start + Vector2{posXAmp.x, posYAmp.x}),
        Vector3(offset + end + Vector2{posXAmp.y, posYAmp.y}), past);
}

void FauxParticleSystem::TweenTurn(float seconds, float past)
{
    // A coin toss, unless one side already leads by two.
    auto isFirst = [](int& balance) {
        const bool first = balance <= 1 && (Coin() || balance < -1);
        balance += first ? 1 : -1;
        return first;
    };
    float start, end;
    if (isRotEitherOrRandom) {
        start = isFirst(rotEitherOrMean) ? rotationRandom.x : rotationRandom.y;
        end = isFirst(rotToEitherOrMean) ? rotationToRandom.x : rotationToRandom.y;
    } else {
        start = RandomIn(rotationRandom);
        end = RandomIn(rotationToRandom);
    }
    const float offset = RandomIn(rotationRandomOffset);
    SetEnds(Prepare<TweenRotation>(rotationCurve, seconds), Vector3(0, 0, offset + start + rotationAmp.x),
        Vector3(0, 0, offset + end + rotationAmp.y), past);
}

void FauxParticleSystem::TweenSize(float seconds, float past)
{
    const Vector2 offset{RandomIn(scaleXRandomOffset), RandomIn(scaleYRandomOffset)};
    const Vector2 flip{isRandomFlipX && Coin() ? -1.0f : 1.0f, isRandomFlipY && Coin() ? -1.0f : 1.0f};
    Vector2 start = flip * (offset + Vector2{scaleXAmp.x + RandomIn(scaleXRandom), scaleYAmp.x + RandomIn(scaleYRandom)});
    Vector2 end = flip * (offset + Vector2{scaleXAmp.y + RandomIn(scaleXToRandom), scaleYAmp.y + RandomIn(scaleYToRandom)});
    if (isLockAspect) {
        start.y = start.x;
        end.y = end.x;
    }
    SetEnds(Prepare<TweenScale>(scaleCurve, seconds), Vector3(start), Vector3(end), past);
}

void FauxParticleSystem::TweenLook(float seconds, float past)
{
    // The last colour is where the change ends; a random one is any other.
    auto randomColor = [this] { return colors.empty() ? Color() : colors[size_t(Random::Below(std::max(colors.Count() - 1, 1)))]; };
    if (!isTweenAlpha) {
        const Color first = colors.empty() ? Color() : colors.front(), last = colors.empty() ? Color() : colors.back();
        SetEnds(Prepare<TweenColor>(colorCurve, seconds), isFromColorRandom ? randomColor() : first, isToColorRandom ? randomColor() : last,
            past);
        return;
    }
    const Ref<Image>& image = particles[size_t(curParticleIndex)];
    if (isTweenColor && !image->GetComponent<TweenAlpha>()) image->SetColor(randomColor());
    SetEnds(Prepare<TweenAlpha>(alphaCurve, seconds), alphaAmp.x + RandomIn(alphaRandom), alphaAmp.y + RandomIn(alphaToRandom), past);
}
