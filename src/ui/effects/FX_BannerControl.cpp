#include "ui/effects/FX_BannerControl.h"

#include "engine/core/DelayedCalls.h"
#include "engine/core/Random.h"

DESCRIBE(FX_BannerControl)
{
    FIELDS(movieFX)
    OPERATIONS(ShowAnother)
}

void FX_BannerControl::OnFirstFrame()
{
    ShowAnother();
    Invoke(this, "ShowAnother", 1, 1.5f);
}

void FX_BannerControl::ShowAnother()
{
    const size_t shown = size_t(Random::Below(movieFX.Count()));
    for (size_t i = 0; i < movieFX.size(); ++i) movieFX[i]->SetActive(i == shown);
}
