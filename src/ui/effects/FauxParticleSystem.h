#pragma once
#include "engine/animation/Curve.h"
#include "engine/core/Math.h"
#include "engine/scene/Component.h"

class Image;
class UITweenController;
class UITweener;

// Particles made of pictures: copies of the sources fly, turn, grow and fade by tweens. Runs on, or for one burst, or until
// so many have flown; then its object is switched off. Ranges are (least, most), amplitudes (at the start, at the end).
class FauxParticleSystem : public Component {
    COMPONENT(FauxParticleSystem, Component)
public:
    void OnFirstFrame() override { InitSystem(); }
    void OnEnabled() override;
    void OnFrame() override;

    void ReCalcFPS();
    void IncrementParticleIndex(); // the next slot of the pool, round and round
    static float GetDifference(float a, float b) { return a > b ? a - b : b - a; }

    bool isPaused = false;
    int OneShotCount = -1;             // a burst of so many
    int DieOutCount = -1;              // ends after so many
    bool WarmUp = false;               // begins as if it had been running
    int maxParticles = -1;             // -1: as many as can live at once
    Vector2 delayRange, lifetimeRange; // seconds

    bool isTweenPos = false;
    Vector2 posXAmp, posYAmp, posXRandom, posYRandom, posXToRandom, posYToRandom;
    bool isToOrFromRandomEdge = false; // one axis begins and ends at an edge of its ranges
    Vector2 posXRandomOffset, posYRandomOffset;
    float chanceOffsetTowardsCenter = -1;               // 0 to 1
    float offsetThresholdX = -1, offsetThresholdY = -1; // between the paths of two particles
    Curve posCurve;

    bool isTweenRotation = false;
    Vector2 rotationAmp, rotationRandom, rotationToRandom;
    bool isRotEitherOrRandom = false; // one bound or the other, in balance
    Vector2 rotationRandomOffset;
    Curve rotationCurve;

    bool isTweenScale = false;
    Vector2 scaleXAmp, scaleYAmp, scaleXRandom, scaleYRandom, scaleXToRandom, scaleYToRandom, scaleXRandomOffset, scaleYRandomOffset;
    bool isRandomFlipX = false, isRandomFlipY = false, isLockAspect = false;
    Curve scaleCurve;

    bool isTweenAlpha = false;
    Vector2 alphaAmp, alphaRandom, alphaToRandom;
    Curve alphaCurve;

    bool isTweenColor = false; // where alpha changes, too, each particle gets one colour
    List<Color> colors;
    bool isFromColorRandom = false, isToColorRandom = false;
    Curve colorCurve;

    List<Ref<Image>> sourceParticles;

    const List<Ref<Image>>& Particles() const { return particles; }

private:
    static constexpr float kWhole = -1; // a particle that lives its whole life

    void InitSystem();
    void SimulatePastParticles();
    void ResetFPS(); // destroys the particles and switches the object off
    void Launch(float past = kWhole);
    int FramesToNext() const;
    Vector2 PathOffset();
    template <class Tween>
    Tween& Prepare(const Curve& curve, float seconds);
    void TweenPlace(float seconds, float past);
    void TweenTurn(float seconds, float past);
    void TweenSize(float seconds, float past);
    void TweenLook(float seconds, float past);

    List<Ref<Image>> particles; // the pool; each slot is used in turn
    bool m_isSetUp = false, isDestroyed = false, OneShotFired = false;
    int curParticleIndex = 0;
    int fps = 0, rateTicker = 0, rateTarget = 0;
    int DieOutCounter = 0, DieOutCountDownTotal = 0, DieOutCountDownCurrent = 0; // particles, frames, frames
    Vector2 lastOffsetPosition;
    int rotEitherOrMean = 0, rotToEitherOrMean = 0;
};
