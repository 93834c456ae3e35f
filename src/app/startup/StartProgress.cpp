#include "app/startup/StartProgress.h"

#include "app/startup/SpindleStartUpScene.h"
#include "engine/system/Clock.h"
#include "engine/ui/Image.h"

#include <cmath>

DESCRIBE(StartProgress) { FIELDS(bar, fill) }

static float ShareDone()
{
    using Step = SpindleStartUpScene::LoadingState;
    if (SpindleStartUpScene::IsReadyAndPreloadSceneDone()) return 1; // not every start takes every step
    int done = 0, all = 0;
    for (Step step : All<Step>()) {
        done += SpindleStartUpScene::GetLoadingState(step);
        ++all;
    }
    return float(done) / float(all);
}

void StartProgress::OnEnabled()
{
    bar->SetActive(ShareDone() < 1);
    fill->SetFillAmount(0);
}

void StartProgress::OnFrame()
{
    static constexpr float kHalfWay = 0.07f; // s
    const float shown = fill->GetFillAmount(), done = ShareDone();
    if (done > shown) fill->SetFillAmount(std::lerp(done, shown, std::exp2(-Clock::UnscaledDelta() / kHalfWay)));
}
