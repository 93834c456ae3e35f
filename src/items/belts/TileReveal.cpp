#include "items/belts/TileReveal.h"

#include "core/InputLock.h"
#include "engine/scene/Component.h"
#include "engine/system/Clock.h"
#include "ui/TemplateParts.h"
#include "ui/tweens/SkipAnimationManager.h"
#include "ui/tweens/UITweenController.h"

// For as long as it lives.
struct TapToSkip {
    TapToSkip()
    {
        if (taps) taps->EnableSkipAnimation([tapped = isTapped] { *tapped = true; });
    }
    ~TapToSkip()
    {
        if (taps && !*isTapped) taps->DisableSkipAnimation();
    }
    const Ref<SkipAnimationManager> taps = SkipAnimationManager::Instance();
    const std::shared_ptr<bool> isTapped = std::make_shared<bool>(false);
};

void TileReveal::Play(Component& tile, const Ref<UITweenController>& tween, float seconds, Callback<> done)
{
    if (!m_run) m_run = tile.StartRoutine(Run(tween, seconds, std::move(done)));
}

Routine TileReveal::Run(Ref<UITweenController> tween, float seconds, Callback<> done)
{
    const InputLock::Hold lock;
    const TapToSkip tap;
    PlayTween(tween);
    const double end = Clock::Game() + seconds;
    co_await Until([&] { return *tap.isTapped || Clock::Game() >= end; });
    if (*tap.isTapped && tween) tween->ForceEnd();
    if (done) done();
}
