#include "ui/tweens/CanvasFader.h"

#include "engine/core/Math.h"
#include "engine/scene/Instantiate.h"
#include "engine/system/Clock.h"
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
    StartRoutine(Fade(seconds, mStartAlpha, 0));
}

void CanvasFader::FadeBackIn(float seconds) { StartRoutine(FadeInAndLeave(seconds)); }

Routine CanvasFader::Fade(float seconds, float from, float to)
{
    for (float elapsed = 0; elapsed < seconds;) {
        elapsed += Clock::GameDelta();
        TargetCanvasGroup->SetAlpha(Lerp(from, to, elapsed / seconds));
        co_await NextFrame();
    }
    TargetCanvasGroup->SetAlpha(to);
}

Routine CanvasFader::FadeInAndLeave(float seconds)
{
    co_await Fade(seconds, 0, mStartAlpha);
    if (!mHadAlready) DestroySoon(TargetCanvasGroup);
    DestroySoon(this);
}
