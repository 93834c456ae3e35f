#include "ui/CanvasFader.h"

#include "engine/core/Math.h"
#include "engine/scene/Instantiate.h"
#include "engine/system/Clock.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/CanvasGroup.h"

DESCRIBE(CanvasFader) {}

void CanvasFader::FadeStart(float seconds)
{
    if (!std::exchange(mInitDone, true)) {
        TargetCanvasGroup = GetComponent<CanvasGroup>();
        mHadAlready = bool(TargetCanvasGroup);
        if (!mHadAlready) TargetCanvasGroup = &GetObject().AddComponent<CanvasGroup>();
        mStartAlpha = TargetCanvasGroup->GetAlpha();
    }
    StartRoutine(Fade(seconds, mStartAlpha, 0, false));
}

void CanvasFader::FadeBackIn(float seconds) { StartRoutine(Fade(seconds, 0, mStartAlpha, true)); }

Routine CanvasFader::Fade(float seconds, float from, float to, bool ends)
{
    for (float t = 0; t < seconds; co_await NextFrame()) {
        t += Clock::GameDelta();
        TargetCanvasGroup->SetAlpha(Lerp(from, to, t / seconds));
    }
    TargetCanvasGroup->SetAlpha(to);
    if (!ends) co_return;
    if (!mHadAlready) DestroySoon(TargetCanvasGroup);
    DestroySoon(this);
}
